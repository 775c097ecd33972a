using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Lifetime statistics of the player, mostly counted from the same actions as quests.</summary>
public sealed class StatisticsFeature : Feature
{
    public StatisticsFeature() => RegisterPart(PlayerDataType.STATISTICS, request =>
    {
        CountOnlineTime(request.Account);
        request.Answer.PutJson(request.Account.Get<PlayerStatistics>());
    });

    protected internal override void OnLoggedIn(Account account) => account.Get<OnlineTimeCounter>().CountedUntil = Server.Now;

    protected internal override void OnLoggedOut(Account account) => CountOnlineTime(account);

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        var statistics = account.Get<PlayerStatistics>();
        switch (action)
        {
            case QuestType.ENEMY_KILLER: statistics.KillsByEnemy.ChangeCount(target, amount); break;
            case QuestType.COMPLETE_DAILY_QUEST: statistics.CompletedQuestCount += (int)amount; break;
            case QuestType.WATCH_ADS: statistics.RewardAdsWatched += (int)amount; break;
            case QuestType.EARN_MONEY: statistics.AddMoneyEarned((MoneyType)target, amount); break;
            case QuestType.SPEND_MONEY: statistics.AddMoneySpent((MoneyType)target, amount); break;
        }
    }

    private void CountOnlineTime(Account account)
    {
        var (statistics, counter) = (account.Get<PlayerStatistics>(), account.Get<OnlineTimeCounter>());
        // If the clock is corrected during play, it may jump by years.
        statistics.TotalTimeOnline += Math.Clamp(Server.Now - counter.CountedUntil, 0, TimeHelper.SecondsInDay);
        counter.CountedUntil = Server.Now;
    }

    /// <summary>Time up to which the player's online time is already included in the statistics.</summary>
    [StoredAs("TimeCounted")]
    private sealed class OnlineTimeCounter
    {
        [JsonProperty("0")]
        public long CountedUntil { get; set; }
    }
}
