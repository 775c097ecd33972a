namespace Eightfold;

/// <summary>What only his own game knows of a player.</summary>
public static class OwnInfo
{
    extension(PlayerBasicInfo)
    {
        public static BasicInfoConfig Config => Loaders.BasicInfoConfig.Get()!;
    }

    extension(PlayerBasicInfo info)
    {
        public int GetMaxStamina() => info.MaxStamina(DataAccountPlayer.Rules);

        /// <summary>0 when there is no such level.</summary>
        public int GetAccountNextLevelExp() => PlayerBasicInfo.Config.GetAccountLevelConfig(info.Level)?.ExpNext ?? 0;

        public float GetCurrentExpPercent() => PlayerBasicInfo.Config.GetProgress(info.Level, info.GetAccountExp());

        public long GetTimeRegen(MoneyType type) => info.LastRegenTimes is null ? GameManager.GetCurrentTime() : info.LastRegenTimes.GetValueOrDefault(type);

        public bool IsCanClaimGachaProgressWithCurrentVip() => Loaders.VipData.Get()?.GetVipConfigData(info.VipLevel)?.GachaAccumulationUnlock == true;

        /// <summary>What screens follow; it goes over to the next record.</summary>
        public ReactivePlayerInfo? ReactivePlayerInfo
        {
            get => (ReactivePlayerInfo?)info.Listener;
            set => info.Listener = value;
        }
    }

    extension(PlayerDailyLogin login)
    {
        /// <summary>Also true once the last reward was claimed: whoever shows it looks first whether there is one.</summary>
        public bool CanClaim => login.IsOpen && login.ClaimedCount >= 0 && login.ClaimedCount <= Loaders.DailyRewardData.Get()!.Steps.Count;
    }

    extension(PlayerStatistics statistics)
    {
        public long GetTotalOnlineTime() => statistics.TotalTimeOnline + GameManager.GetCurrentTime() - statistics.ReceivedTime;
    }
}
