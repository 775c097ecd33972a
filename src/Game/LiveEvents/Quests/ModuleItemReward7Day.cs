namespace Eightfold;

/// <summary>A reward of the challenge of seven days.</summary>
public sealed class ModuleItemReward7Day : ModuleItemRewardQuest
{
    protected override PlayerEventQuests? Quests => DataAccountPlayer.PlayerEvents.PlayerEvent7DaysChallenge;

    protected override void Claim(GameEventHandler server) => server.ClaimEvent7DayChallengeQuest(QuestId);
}
