namespace Eightfold;

/// <summary>Basic info of the local player, with values from the client's tables.</summary>
public static class PlayerInfoExtensions
{
    extension(PlayerBasicInfo)
    {
        public static BasicInfoConfig Config => AssetPaths.BasicInfoConfig.Get()!;
    }

    extension(PlayerBasicInfo info)
    {
        public int GetMaxStamina() => info.MaxStamina(DataAccountPlayer.Rules);

        /// <summary>XP for the next account level; 0 at the maximum level.</summary>
        public int GetExpForNextLevel() => PlayerBasicInfo.Config.GetAccountLevelConfig(info.Level)?.ExpToNextLevel ?? 0;

        public float GetLevelProgress() => PlayerBasicInfo.Config.GetProgress(info.Level, info.GetAccountExp());

        /// <summary>Time of a currency's latest regeneration, such as that of stamina, in Unix seconds.</summary>
        public long GetLastRegenTime(MoneyType type) =>
            info.LastRegenTimes is null ? GameManager.GetCurrentTime() : info.LastRegenTimes.GetValueOrDefault(type);

        public bool CanClaimChestProgressRewards() => AssetPaths.VipData.Get()?.GetLevelConfig(info.VipLevel)?.HasChestProgressRewards == true;

        /// <summary>Observable values for screens. When a new record replaces this one, the same object is passed on to it.</summary>
        public ReactivePlayerInfo? ReactivePlayerInfo
        {
            get => (ReactivePlayerInfo?)info.Listener;
            set => info.Listener = value;
        }
    }

    extension(PlayerDailyLogin login)
    {
        /// <summary>
        /// Whether the daily login reward can be claimed. Stays true after the last reward, so callers have to check
        /// whether one is left.
        /// </summary>
        public bool CanClaim => login.HasUnclaimedReward && login.ClaimedCount >= 0 && login.ClaimedCount <= AssetPaths.DailyRewards.Get()!.Steps.Count;
    }

    extension(PlayerStatistics statistics)
    {
        public long GetTotalOnlineTime() => statistics.TotalTimeOnline + GameManager.GetCurrentTime() - statistics.ReceivedTime;
    }
}
