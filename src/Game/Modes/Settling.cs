namespace Eightfold;

/// <summary>What the game does once the server has let the player into a battle, or paid him for it.</summary>
public static class Settling
{
    extension(BattleMode mode)
    {
        /// <summary>The server has let the player in.</summary>
        /// <param name="asked">As he stood when he asked: what he wanted to fight in may have ended since.</param>
        public void SettleEntry(PlayerContext asked, BattleEntry wish)
        {
            var entry = mode.Enter(asked, wish);
            PlayerLocalData.Instance.SaveFightStamina(entry.Costs.Where(cost => cost.MoneyType == MoneyType.Stamina).Sum(cost => cost.Value));
            ResourcesUtil.Instance.Settle(entry);
            if (wish.IsWatchAds == true) ResourcesUtil.Instance.CountAdvert();
        }

        /// <summary>The server has paid a victory: it is shown, and then the account has it.</summary>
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
        /// <summary>The server has paid it: it is shown, and then the account has it.</summary>
        public void Settle(FullReward reward, Action<FullReward> show)
        {
            encore.CountAd(DataAccountPlayer.Own);
            ResourcesUtil.Instance.CountAdvert();
            Log.Guard(() => show(reward), "the result of a battle");
            ResourcesUtil.Instance.AddFullReward(reward);
        }
    }
}
