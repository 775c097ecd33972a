namespace Eightfold.Server;

/// <summary>Draws what the boss trial asks for: the same for everybody, anew each season.</summary>
public sealed class BossTrialFeature : Feature
{
    private const int Lines = 2;

    /// <summary>The heroes that everybody can have.</summary>
    private const int Heroes = 3;

    public BossTrialFeature() => On(OpCode.EVENT_TRIAL_BOSS_QUEST, request =>
    {
        var dice = new Random((int)request.Body.GetLong());
        var quests = Server.Rules(Loaders.EventTrialQuestGameData).Quests.ToLookup(quest => quest.Difficulty, quest => quest.QuestId);
        request.Answer.PutJson(new QuestBossTrial
        {
            QuestGroup1 = quests.ToDictionary(group => group.Key, group => Draw([.. group], dice)),
            QuestGroup2 = quests.ToDictionary(group => group.Key, _ => dice.Next(Heroes)),
        });
        return LogicCode.SUCCESS;
    });

    private static List<int> Draw(int[] quests, Random dice)
    {
        dice.Shuffle(quests);
        return [.. quests.Take(Lines).Order()];
    }
}
