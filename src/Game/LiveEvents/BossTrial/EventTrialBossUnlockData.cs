/*
 * Compares a stage id from the sheet's first row with the player's campaign progress.
 */
namespace Eightfold;

/// <summary>Campaign stage that unlocks the boss trial.</summary>
public sealed class EventTrialBossUnlockData : SheetAsset<EventTrialBossUnlockData>
{
    private int _stageId;

    /// <summary>
    /// False while the campaign is null.
    /// </summary>
    public bool IsOpen => DataAccountPlayer.PlayerCampaign?.HasClearedStage(_stageId) == true;

    protected override void LoadData(List<SheetRow> rows) => _stageId = rows[0].Int("condition_stageId");
}
