namespace Eightfold.Server;

/// <summary>
/// Repairs start times in an account that were saved while the clock was wrong. With a time in the future, the player
/// would wait for years. With one from before the game existed, an offer would expire before the player has seen it.
/// </summary>
internal static class StartTimeRepair
{
    /// <summary>Earliest plausible time: the first second of 2026. Devices without a clock battery start with an earlier date.</summary>
    private const long EarliestTime = 1_767_225_600;

    /// <summary>Replaces implausible start times with the current time.</summary>
    public static void Repair(PlayerContext player)
    {
        var (account, now) = (player.Account, player.Rules.Now);
        if (now < EarliestTime) return;

        var (info, training, pocketMoney) = (player.Info, account.Get<PlayerCampaign>().PlayerTraining, player.Shop.PocketMoney);
        (info.CreatedTime, training.StartTime) = (Correct(info.CreatedTime), Correct(training.StartTime));
        if (pocketMoney.NextMonday > TimeHelper.GetNextMonday(now) || pocketMoney.NextMonday is > 0 and < EarliestTime)
            pocketMoney.NextMonday = TimeHelper.GetNextMonday(now);

        var (starter, secondStarter, costumes) = (account.Get<PlayerStarterPack>(), account.Get<PlayerStarterPack2>(), account.Get<PlayerStarterPackSkin>());
        starter.StartTime = Correct(starter.StartTime);
        secondStarter.StartTime = Correct(secondStarter.StartTime);
        costumes.StartTime = Correct(costumes.StartTime);
        var (weapon, enhanceOffer) = (account.Get<PlayerStarterWeapon>(), account.Get<PlayerDailyEnhanceOffer>());
        (weapon.OfferStartTime, weapon.PurchaseTime, weapon.LastClaimTime) =
            (Correct(weapon.OfferStartTime), Correct(weapon.PurchaseTime), Correct(weapon.LastClaimTime));
        enhanceOffer.StartTime = Correct(enhanceOffer.StartTime);
        CorrectAll(account.Get<PlayerHeroWeaponOffer>().StartTimes);
        CorrectAll(account.Get<PlayerSpecialOffer>().OpeningTimes);
        CorrectAll(account.Get<PlayerFlashSale>().StartTimes);
        CorrectAll(account.Get<PlayerFlashSale3>().StartTimes);
        foreach (var family in PackFamily.All) CorrectAll(family.LastFreeOrAdPurchases?.Invoke(player) ?? []);

        var bingo = (PlayerPetBingoEvent)account.Get(LiveEvents.PetBingo.Type, LiveEvents.PetBingo.CreateRecord);
        var pass = (PlayerDeraZududedPass)account.Get(LiveEvents.DeraZududedPass.Type, LiveEvents.DeraZududedPass.CreateRecord);
        (bingo.StartTime, pass.StartTime) = (Correct(bingo.StartTime), Correct(pass.StartTime));

        var privateChats = account.Get<PlayerChatPrivate>();
        foreach (var mail in account.Get<PlayerMailbox>().All) mail.CreatedTime = Correct(mail.CreatedTime);
        foreach (var message in privateChats.Conversations.SelectMany(talk => talk)) message.CreatedTime = Correct(message.CreatedTime);
        CorrectAll(privateChats.LastReadTimes);

        long Correct(long time) => time > now || time is > 0 and < EarliestTime ? now : time;

        void CorrectAll<T>(Dictionary<T, long> times) where T : notnull
        {
            foreach (var key in times.Keys) times[key] = Correct(times[key]);
        }
    }
}
