/*
 * Starts a player's pet bingo once the required campaign stage is cleared, and sends the board
 * with the player data. OnAction starts it when the stage is passed, BeginDay when the stage was
 * cleared earlier. Both go through BeginEvent, which relies on the stored start time to act only
 * once per board.
 */
namespace Eightfold.Server;

/// <summary>The pet bingo, which begins for each player when the campaign unlocks it.</summary>
public sealed class PetBingoFeature : Feature
{
    public PetBingoFeature() => RegisterPart(PlayerDataType.PET_BINGO, request => request.Answer.PutJson(BoardOf(request.Account)));

    protected internal override void BeginDay(Account account)
    {
        if (account.Get<PlayerCampaign>().HasClearedStage(UnlockStageId)) BeginEvent(account);
    }

    protected internal override void OnAction(Account account, QuestType action, long amount, int target)
    {
        if (action == QuestType.CAMPAIGN_PASS_STAGE && target == UnlockStageId) BeginEvent(account);
    }

    private int UnlockStageId => Server.GetTable(AssetPaths.FeatureRequirements).GetRequirement(FeatureType.PET_BINGO)!.RequiredStageId;

    private static PlayerPetBingoEvent BoardOf(Account account) =>
        (PlayerPetBingoEvent)account.Get(GameEventType.EVENT_PET_BINGO, LiveEvents.PetBingo.CreateRecord);

    private void BeginEvent(Account account)
    {
        // Without this check, each new day would move the start time and notify the player again.
        if (BoardOf(account).StartTime > 0) return;
        BoardOf(account).StartTime = Server.Now;
        Server.Notify(account, NotificationType.EVENT_PET_BINGO_UPDATE);
    }
}
