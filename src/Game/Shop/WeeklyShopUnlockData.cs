namespace Eightfold;

/// <summary>From when on the weekly shop has something for a player.</summary>
public sealed class WeeklyShopUnlockData : SheetAsset<WeeklyShopUnlockData>
{
    private int _stageId;

    /// <summary>He has come far enough, or owns gear of the best grade already.</summary>
    public bool IsOpen => DataAccountPlayer.PlayerCampaign?.IsPassStage(_stageId) == true
        || DataAccountPlayer.PlayerInventory?.Equipments.Exists(
            piece => ItemHelper.GetRarityByResource(TypeResources.Equipment, piece.Id) == RarityType.Ultimate) == true;

    protected override void LoadData(List<SheetRow> rows) => _stageId = rows[0].Int("condition_stageId");
}
