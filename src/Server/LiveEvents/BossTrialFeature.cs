namespace Eightfold.Server;

/// <summary>Draws what the boss trial asks for: the same for everybody, anew each season.</summary>
public sealed class BossTrialFeature : Feature
{
    /// <summary>One of the first tasks of a boss is met by striking in another way, one of the others by standing in another way.</summary>
    private const int OfStriking = 4;

    /// <summary>The heroes that everybody can have.</summary>
    private const int Heroes = 3;

    public BossTrialFeature() => On(OpCode.EVENT_TRIAL_BOSS_QUEST, request =>
    {
        var season = request.Body.GetLong();
        var dice = new Random((int)season);
        var quests = Server.Rules(Loaders.EventTrialQuestGameData).Quests.Where(quest => quest.DataId == EventBossTrialData.BossOf(season)).ToLookup(quest => quest.Difficulty, quest => quest.QuestId);
        request.Answer.PutJson(new QuestBossTrial
        {
            QuestGroup1 = quests.ToDictionary(group => group.Key, group => Draw([.. group], dice)),
            QuestGroup2 = quests.ToDictionary(group => group.Key, _ => dice.Next(Heroes)),
        });
        return LogicCode.SUCCESS;
    });

    private static List<int> Draw(int[] quests, Random dice) => [.. quests.GroupBy(quest => quest <= OfStriking).Select(kind => kind.ElementAt(dice.Next(kind.Count())))];
}
