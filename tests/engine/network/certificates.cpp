/*
 * Makes short-lived certificates with OpenSSL, for tests that need an encrypted server. Both
 * public functions go through make(), which creates a new key, fills in a certificate and signs
 * it, with its own key for an authority or else with the authority's. Certificates and keys are
 * handed over as PEM text, so an authority is parsed again whenever it signs.
 */
#include "tests/engine/network/certificates.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <memory>

namespace {

using Proof = std::unique_ptr<X509, decltype(&X509_free)>;
using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Text = std::unique_ptr<BIO, decltype(&BIO_free)>;

// The bytes belong to the BIO and don't end in a zero, so they are copied by length into the
// string before the BIO is freed.
template <typename Write>
std::string pem(Write write) {
    const Text text(BIO_new(BIO_s_mem()), &BIO_free);
    write(text.get());
    const char* data = nullptr;
    const long length = BIO_get_mem_data(text.get(), &data);
    return {data, static_cast<size_t>(length)};
}

Certificate make(const std::string& name, const char* kind, const std::string& value,
                 const Certificate* authority) {
    const Key key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    const Proof proof(X509_new(), &X509_free);
    // The field counts from zero, so 2 means version 3, the first that allows extensions.
    X509_set_version(proof.get(), 2);
    ASN1_INTEGER_set(X509_get_serialNumber(proof.get()), authority ? 2 : 1);
    X509_gmtime_adj(X509_getm_notBefore(proof.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(proof.get()), 3600);
    X509_set_pubkey(proof.get(), key.get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(proof.get()), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    X509_EXTENSION* const extension = X509V3_EXT_conf_nid(nullptr, nullptr, OBJ_txt2nid(kind), value.c_str());
    // The certificate takes a copy, so the extension must still be freed here.
    X509_add_ext(proof.get(), extension, -1);
    X509_EXTENSION_free(extension);

    if (authority) {
        const Text certificate(BIO_new_mem_buf(authority->certificate.c_str(), -1), &BIO_free);
        const Text secret(BIO_new_mem_buf(authority->key.c_str(), -1), &BIO_free);
        const Proof issuer(PEM_read_bio_X509(certificate.get(), nullptr, nullptr, nullptr), &X509_free);
        const Key signer(PEM_read_bio_PrivateKey(secret.get(), nullptr, nullptr, nullptr), &EVP_PKEY_free);
        // A client finds the authority by this name, so it must equal the authority's subject
        // exactly. Signing comes last because the signature covers all the fields set before.
        X509_set_issuer_name(proof.get(), X509_get_subject_name(issuer.get()));
        X509_sign(proof.get(), signer.get(), EVP_sha256());
    } else {
        X509_set_issuer_name(proof.get(), X509_get_subject_name(proof.get()));
        X509_sign(proof.get(), key.get(), EVP_sha256());
    }
    // Without a cipher the private key is written unencrypted, so it can be read back without a
    // password.
    return {pem([&](BIO* text) { PEM_write_bio_X509(text, proof.get()); }), pem([&](BIO* text) {
                PEM_write_bio_PrivateKey(text, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
            })};
}

} // namespace

Certificate makeAuthority(const std::string& name) {
    return make(name, "basicConstraints", "critical,CA:TRUE", nullptr);
}

Certificate makeCertificate(const std::string& address, const Certificate& authority) {
    // Clients compare an IP address with this extension and not with the common name, so the
    // address is given in both.
    return make(address, "subjectAltName", "IP:" + address, &authority);
}
