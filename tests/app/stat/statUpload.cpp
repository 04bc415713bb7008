/*
 * Runs uploads of level records against test servers and compares what arrived with what was
 * written. Every record carries its own running number, so a lost, repeated or misplaced one makes
 * the two lists differ. The same phone folder is used for each start, so every new game continues
 * with the logs and the upload position of the one before.
 */
#include "app/stat/statUpload.h"

#include "app/stat/statService.h"
#include "messages/client2server.pb.h"
#include "tests/app/network/onlineTest.h"

namespace {

class StatUploadTest : public OnlineTest {
protected:
    // Takes the numbers from every request the servers heard, including refused ones, in the order
    // they came.
    std::vector<int> arrived() const {
        std::vector<int> levels;
        for (const std::string& content : heard("logSynchronize")) {
            clientToServerMsg::LogSynchronizeRequest request;
            request.ParseFromString(content);
            for (const auto& event : request.logenterlevel())
                levels.push_back(event.levelid());
        }
        return levels;
    }
    // The upload goes on over many frames, so the phone has to be run until it is no longer under
    // way.
    void upload(OnlinePhone& phone) {
        statUpload().sync();
        phone.waitFor([&] { return !statUpload().isUnderWay(); });
    }
};

// During the upload, new records come, a file is damaged, the network fails, and the game is restarted
// several times.
TEST_F(StatUploadTest, EachRecordArrivesOnce) {
    std::vector<int> written;
    const auto write = [&](int count) {
        for (int i = 0; i < count; ++i) {
            written.push_back(static_cast<int>(written.size()) + 1);
            statService().log(LogEnterLevel{written.back()});
        }
    };
    for (int start = 0; start < 3; ++start) {
        OnlinePhone phone(folder / "phone", *servers);
        phone.logIn();
        write(10);
        upload(phone);
        EXPECT_EQ(arrived(), written);

        write(1500); // more than fits into one file
        servers->setFault(Fault::REFUSED, "logSynchronize");
        const size_t refused = arrived().size();
        upload(phone);
        const auto sentInVain = static_cast<std::ptrdiff_t>(arrived().size() - refused);
        EXPECT_GT(sentInVain, 0);
        {
            const std::lock_guard lock(mutex);
            // The servers noted the refused request although they did not accept it. It is taken
            // out, because its records are sent again and would count twice. The lock is needed as
            // the servers share this list.
            messages.pop_back();
        }
        servers->setFault(Fault::NONE, "logSynchronize");

        statUpload().sync();
        // One step without any time gets the upload going before the new records are written; they
        // still have to arrive with it.
        phone.machine.advance(0);
        write(5); // while the upload is under way
        phone.waitFor([&] { return !statUpload().isUnderWay(); });
        EXPECT_EQ(arrived(), written);
    }

    OnlinePhone phone(folder / "phone", *servers);
    phone.logIn();
    write(3);
    const Files::Path logs = accountInfo().getAccountPath() / "stat/enterLevel";
    // The game's own writes have to be finished before the test appends to the same file, or the
    // damage might not come last.
    phone.machine.files.finish(logs);
    // Announces 9999 bytes but brings only three. The records before it and the three written
    // after the first upload must all arrive.
    std::ofstream(logs / std::to_string(statService().enterLevel.getLatestIndex()), std::ios::app)
        << "9999\ncut";
    upload(phone);
    write(3);
    upload(phone);
    EXPECT_EQ(arrived(), written);
}

} // namespace
