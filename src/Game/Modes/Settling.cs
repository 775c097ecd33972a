namespace Eightfold;

/// <summary>Applies the results of a battle to the local account, after the server has confirmed them.</summary>
public static class Settling
{
    extension(BattleMode mode)
    {
        /// <summary>Pays the price of a battle after the server has accepted the entry.</summary>
        /// <param name="asked">The player at the time of the request. The event of the battle may have ended since.</param>
        public void SettleEntry(PlayerContext asked, BattleEntry wish)
        {
            var entry = mode.Enter(asked, wish);
            PlayerLocalData.Instance.SaveFightStamina(entry.Costs.Where(cost => cost.MoneyType == MoneyType.Stamina).Sum(cost => cost.Value));
            ResourcesUtil.Instance.Settle(entry);
            if (wish.IsWatchAds == true) ResourcesUtil.Instance.CountAdvert();
        }

        /// <summary>Shows the rewards of a victory, then adds them to the account.</summary>
        public void SettleVictory(BattlePlace place, CompleteCampaignMessage result, FullReward reward, Action<FullReward> show)
        {
            PlayerLocalData.Instance.SaveFightStamina(0);
            Log.Guard(() => show(reward), "the result of a battle");
            ResourcesUtil.Instance.AddFullReward(reward);
            mode.RecordVictory(PlayerContext.Local, place, result);
            AccountDataHandler.GetPlayerData(PlayerDataType.STATISTICS);
        }
    }

    extension(AdBonus encore)
    {
        /// <summary>Shows the rewards for an ad, then adds them to the account.</summary>
        public void Settle(FullReward reward, Action<FullReward> show)
        {
            encore.CountAd(DataAccountPlayer.Own);
            ResourcesUtil.Instance.CountAdvert();
            Log.Guard(() => show(reward), "the result of a battle");
            ResourcesUtil.Instance.AddFullReward(reward);
        }
    }
}
