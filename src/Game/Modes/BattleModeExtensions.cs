namespace Eightfold;

/// <summary>Applies entries, victories and ad bonuses of battles to the local account, after the server has confirmed them.</summary>
public static class BattleModeExtensions
{
    extension(BattleMode mode)
    {
        /// <summary>Pays the price of a battle after the server has accepted the entry.</summary>
        /// <param name="playerAtRequest">The player at the time of the request. The event of the battle may have ended since.</param>
        public void ApplyEntry(PlayerContext playerAtRequest, BattleEntry request)
        {
            var entry = mode.Enter(playerAtRequest, request);
            PlayerLocalData.Instance.SaveRunningBattleStamina(entry.Costs.Where(cost => cost.MoneyType == MoneyType.Stamina).Sum(cost => cost.Value));
            ResourcesUtil.Instance.ApplyChange(entry);
            if (request.HasWatchedAd == true) ResourcesUtil.Instance.HandleWatchedAd();
        }

        /// <summary>Shows the rewards of a victory, then adds them to the account and records the victory.</summary>
        public void ApplyVictory(BattlePlace place, BattleResultMessage result, FullReward reward, Action<FullReward> showRewards)
        {
            PlayerLocalData.Instance.SaveRunningBattleStamina(0);
            Log.Guard(() => showRewards(reward), "showing a battle result");
            ResourcesUtil.Instance.AddFullReward(reward);
            mode.RecordVictory(PlayerContext.Local, place, result);
            AccountDataHandler.RequestParts(PlayerDataType.STATISTICS);
        }
    }

    extension(AdBonus bonus)
    {
        /// <summary>Counts the ad, shows its rewards, then adds them to the account.</summary>
        public void Apply(FullReward reward, Action<FullReward> showRewards)
        {
            bonus.CountAd(DataAccountPlayer.Account);
            ResourcesUtil.Instance.HandleWatchedAd();
            Log.Guard(() => showRewards(reward), "showing a battle result");
            ResourcesUtil.Instance.AddFullReward(reward);
        }
    }
}
