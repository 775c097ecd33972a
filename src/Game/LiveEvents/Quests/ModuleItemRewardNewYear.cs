namespace Eightfold;

/// <summary>A reward of the challenge of the new year.</summary>
public sealed class ModuleItemRewardNewYear : ModuleItemRewardQuest
{
    protected override PlayerEventQuests? Quests => DataAccountPlayer.PlayerEvents.PlayerEventNewYearChallenge;

    protected override void Claim(GameEventHandler server) => server.ClaimEventNewYearChallengeQuest(QuestId);
}
