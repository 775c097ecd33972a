using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Keeps what the player has done since the first day; most of it is what quests count too.</summary>
public sealed class StatisticsFeature : Feature
{
    public StatisticsFeature() => Sends(PlayerDataType.STATISTICS, request =>
    {
        CountTime(request.Account);
        request.Answer.PutJson(request.Account.Get<PlayerStatistics>());
    });

    protected internal override void Enter(Account account) => account.Get<TimeCounted>().Until = Server.Now;

    protected internal override void Leave(Account account) => CountTime(account);

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        var statistics = account.Get<PlayerStatistics>();
        switch (done)
        {
            case QuestType.ENEMY_KILLER: statistics.EnemyKilled.Change(target, amount); break;
            case QuestType.COMPLETE_DAILY_QUEST: statistics.NumberQuestComplete += (int)amount; break;
            case QuestType.WATCH_ADS: statistics.NumberWatchRewardAds += (int)amount; break;
            case QuestType.EARN_MONEY: statistics.AddMoneyEarn((MoneyType)target, amount); break;
            case QuestType.SPEND_MONEY: statistics.AddMoneySpend((MoneyType)target, amount); break;
        }
    }

    private void CountTime(Account account)
    {
        var (statistics, counted) = (account.Get<PlayerStatistics>(), account.Get<TimeCounted>());
        // A clock that is put right while he plays may go on by years.
        statistics.TotalTimeOnline += Math.Clamp(Server.Now - counted.Until, 0, TimeHelper.SecondsInDay);
        counted.Until = Server.Now;
    }

    /// <summary>How much of the time that the player has been here is in his statistics.</summary>
    [StoredAs("TimeCounted")]
    private sealed class TimeCounted
    {
        [JsonProperty("0")]
        public long Until { get; set; }
    }
}
