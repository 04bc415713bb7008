// Brings the phone's data and the server's view together. The game is played offline; now and then the phone
// sends all that it has, and what has changed in the levels, and takes over the answer. What the player wins
// or spends while the answer is on its way stays: it is laid over the answer, and goes out with the next
// synchronisation.
//
// When the server knows levels that this phone doesn't, it is told at the login and nowhere else that they
// simply take the place of the phone's. Later the player is asked, by RestoreUI.
#pragma once

#include "app/messages/rpcEnum.h"
#include "app/models/levels/levelRecords.h"
#include "base/current.h"
#include "engine/core/signal.h"

#include <functional>
#include <memory>

class SyncHelper final : public Current<SyncHelper> {
public:
    // For another player.
    void init();

    // The callback hears IO_ERROR when nothing came through. It is never called while another synchronisation
    // is under way.
    void syncAll(std::function<void(ErrorCode)> callback = {});

    // Levels that wait for the player's consent.
    struct Status {
        SyncResult syncResult = SyncResult::MERGE_FAIL;
        ServerLevels levels; // only for OVERRIDE
        LevelSnapshot told;
    };
    const Status* getSyncStatus() const { return status.get(); } // or null
    Signal<> conflictFound;                                      // there is one now
    // Takes over the server's levels. The callback hears whether that went well; the game has to start again
    // then.
    void restore(std::function<void(bool isRestored)> callback);

    // Tells the player's name and head, wherever they may have changed.
    static void reportPlayer();

    // What is asked for in the background, after a login and after each level.
    void login();
    void fromGameToMain();

private:
    int syncCount = 0; // since the login
    std::unique_ptr<const Status> status;
};
inline SyncHelper& syncHelper() {
    return SyncHelper::alive();
}
