/*
 * Keeps three sets of progress for an account: daily quests, achievements and arena achievements,
 * each a dictionary by id that is used together with its table of definitions. Entries go from
 * Doing to Done in OnAction or CompleteArenaAchievements, and the claim handlers then mark them as
 * claimed and grant the rewards. BeginDay starts the daily quests anew, but keeps existing
 * achievement entries. Milestones work differently: they depend on the account's quest points, and
 * the claimed ones are remembered by id.
 */
namespace Eightfold.Server;

/// <summary>Counts the progress of quests and achievements, and grants each reward once.</summary>
public sealed class QuestFeature : Feature
{
    public QuestFeature()
    {
        RegisterPart<PlayerQuest>(PlayerDataType.QUEST);
        RegisterPart<PlayerAchievement>(PlayerDataType.ACHIEVEMENT);
        On(OpCode.QUEST_CLAIM, ClaimQuest);
        On(OpCode.QUEST_LANDMARK_CLAIM, ClaimMilestone);
        On(OpCode.ACHIEVEMENT_CLAIM, ClaimAchievement);
        On(OpCode.ARENA_ACHIEVEMENT_CLAIM, ClaimArenaAchievement);
        On(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, request => ClaimAll(request, ArenaAchievementProgressOf(request.Account), ArenaAchievements));
        On(OpCode.QUEST_CLAIM_ALL, request => ClaimAll(request, QuestProgressOf(request.Account), Quests.Quests));
        On(OpCode.ACHIEVEMENT_CLAIM_ALL, request => ClaimAll(request, AchievementProgressOf(request.Account), Achievements));
    }

    private DailyQuestTable Quests => Server.GetTable(AssetPaths.DailyQuests);

    private IEnumerable<BaseQuestData> Achievements => Server.GetTable(AssetPaths.AchievementData).Achievements.Values;

    private List<ArenaAchievement> ArenaAchievements => Server.GetTable(AssetPaths.AchievementArenaData).Achievements;

    /// <summary>Resets the daily quests. Every quest in the tables gets an entry, since clients count the entries.</summary>
    protected internal override void BeginDay(Account account)
    {
        var quests = account.Get<PlayerQuest>();
        // Replaces the whole dictionary, so a quest that was done but not claimed loses its reward
        // when the day changes.
        quests.QuestProgress = Quests.Quests.ToDictionary(quest => quest.Id, _ => new QuestProgress());
        quests.ClaimedMilestoneIds.Clear();
        // Has to be reset together with the claimed milestones. If the points stayed, the same
        // milestones could be claimed again at once.
        account.Info.Money[MoneyType.QuestPoint] = 0;
        // TryAdd leaves existing entries alone, so progress is kept and only achievements without
        // an entry get a new one.
        foreach (var achievement in Achievements) AchievementProgressOf(account).TryAdd(achievement.Id, new QuestProgress());
        foreach (var achievement in ArenaAchievements) ArenaAchievementProgressOf(account).TryAdd(achievement.Id, new QuestProgress());
        // Comes after the entries are added, since achievements without an entry are skipped. A
        // new one whose Elo is already reached is thus done right away, without a notification
        // from here.
        CompleteArenaAchievements(account);
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        // Taken before any progress is counted, so that the difference afterwards tells how many
        // quests this action has finished.
        var openQuestCount = QuestProgressOf(account).Count(QuestState.Doing);
        CountProgress(QuestProgressOf(account), Quests.Quests, NotificationType.QUEST_UPDATE, NotificationType.QUEST_COMPLETE);
        CountProgress(AchievementProgressOf(account), Achievements, NotificationType.ACHIEVEMENT_UPDATE, NotificationType.ACHIEVEMENT_COMPLETE);
        if (openQuestCount - QuestProgressOf(account).Count(QuestState.Doing) is > 0 and var completedCount)
        {
            // Finishing quests is an action too, reported with their number: 5 open before and 3
            // after give 2.
            Server.CountAction(account, QuestType.COMPLETE_DAILY_QUEST, completedCount);
            // True if no quest was left open, for example 2 open before and 2 finished. With none
            // open before, the outer condition fails, so later actions don't report this again.
            if (completedCount == openQuestCount) Server.CountAction(account, QuestType.ACCOUNT_COMPLETE_DAILY_QUEST);
        }
        // The call on the right also changes states, and runs only for this action because of the
        // short circuit.
        if (action == QuestType.COMPLETE_PLAY_ARENA && CompleteArenaAchievements(account)) Server.Notify(account, NotificationType.ACHIEVEMENT_COMPLETE);

        void CountProgress(Dictionary<int, QuestProgress> progresses, IEnumerable<BaseQuestData> quests, NotificationType updateNotification,
            NotificationType completeNotification)
        {
            // Sends at most one notification for each set, however many of its quests have
            // advanced, and none if the result is null.
            if (progresses.AddProgress(quests, action, amount, target) is { } state)
                Server.Notify(account, state == QuestState.Done ? completeNotification : updateNotification);
        }
    }

    private static Dictionary<int, QuestProgress> QuestProgressOf(Account account) => account.Get<PlayerQuest>().QuestProgress;

    private static Dictionary<int, QuestProgress> AchievementProgressOf(Account account) => account.Get<PlayerAchievement>().AchievementProgress;

    private static Dictionary<int, QuestProgress> ArenaAchievementProgressOf(Account account) => account.Get<PlayerAchievement>().ArenaAchievementProgress;

    /// <summary>Completes the arena achievements for the current Elo. They stay complete if the rank is lost again.</summary>
    /// <returns>Whether any has been completed.</returns>
    internal bool CompleteArenaAchievements(Account account)
    {
        // Only entries in Doing are taken. Setting a claimed one back to Done would let its reward
        // be claimed twice.
        var reached = ArenaAchievements.FindAll(achievement => account.Get<PlayerArena>().Elo >= achievement.MinElo
            && ArenaAchievementProgressOf(account).TryGetValue(achievement.Id, out var progress) && progress.State == QuestState.Doing);
        foreach (var achievement in reached) ArenaAchievementProgressOf(account)[achievement.Id].State = QuestState.Done;
        return reached.Count > 0;
    }

    private LogicCode ClaimArenaAchievement(Request request)
    {
        // The id is a short here but a byte for daily quests, in the request as in the answer. The
        // rewards follow it only if the claim succeeds.
        var id = request.Body.GetShort();
        request.Answer.PutShort(id);
        return Claim(request, ArenaAchievementProgressOf(request.Account), ArenaAchievements.Find(achievement => achievement.Id == id));
    }

    private LogicCode ClaimQuest(Request request)
    {
        var id = request.Body.GetByte();
        request.Answer.PutByte(id);
        return Claim(request, QuestProgressOf(request.Account), Quests.GetQuestData(id));
    }

    private LogicCode ClaimAchievement(Request request)
    {
        var id = request.Body.GetShort();
        request.Answer.PutShort(id);
        return Claim(request, AchievementProgressOf(request.Account), Achievements.FirstOrDefault(achievement => achievement.Id == id));
    }

    private LogicCode Claim(Request request, Dictionary<int, QuestProgress> progresses, BaseQuestData? quest)
    {
        if (quest is null) return LogicCode.QUEST_NOT_FOUND;
        var state = progresses.GetProgress(quest.Id).State;
        // Only Done can be claimed. Doing is reported as not complete, and what remains as already
        // claimed.
        if (state != QuestState.Done) return state == QuestState.Doing ? LogicCode.QUEST_NOT_COMPLETE : LogicCode.QUEST_ALREADY_CLAIM;
        GrantRewards(request, progresses, [quest]);
        return LogicCode.SUCCESS;
    }

    private LogicCode ClaimAll(Request request, Dictionary<int, QuestProgress> progresses, IEnumerable<BaseQuestData> quests)
    {
        // ToList fixes the selection now. A lazy query would be evaluated again after the states
        // have changed to claimed, and would then find no rewards to grant.
        var completedQuests = quests.Where(quest => progresses.GetProgress(quest.Id).State == QuestState.Done).ToList();
        if (completedQuests.Count == 0) return LogicCode.QUEST_NOT_COMPLETE;
        GrantRewards(request, progresses, completedQuests);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Doesn't check states itself: callers must pass only quests that are Done. The rewards of all
    /// quests are granted in one call, so the answer holds a single result even for many quests.
    /// </summary>
    private void GrantRewards(Request request, Dictionary<int, QuestProgress> progresses, List<BaseQuestData> quests)
    {
        foreach (var quest in quests) progresses.Claim(quest.Id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, quests.SelectMany(quest => quest.Rewards)));
    }

    private LogicCode ClaimMilestone(Request request)
    {
        var id = request.Body.GetByte();
        request.Answer.PutByte(id);
        var claimed = request.Account.Get<PlayerQuest>().ClaimedMilestoneIds;
        if (Quests.GetMilestone(id) is not { } milestone) return LogicCode.QUEST_LANDMARK_NOT_FOUND;
        if (claimed.Contains(id)) return LogicCode.QUEST_LANDMARK_ALREADY_CLAIM;
        // The points are compared but not spent, so 60 points are enough for milestones at 20, 40
        // and 60, each claimed by its own request.
        if (request.Account.Info.GetMoney(MoneyType.QuestPoint) < milestone.RequiredPoints) return LogicCode.QUEST_NOT_ENOUGH_POINT;
        // This entry is what makes a repeated request end at the check above instead of granting
        // the rewards again.
        claimed.Add(id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, milestone.Rewards));
        return LogicCode.SUCCESS;
    }
}
