namespace Eightfold;

/// <summary>Condition that unlocks the weekly shop.</summary>
public sealed class WeeklyShopUnlockData : SheetAsset<WeeklyShopUnlockData>
{
    private int _stageId;

    /// <summary>Whether the player has won the required campaign stage, or owns gear of the highest rarity.</summary>
    public bool IsOpen => DataAccountPlayer.PlayerCampaign?.HasClearedStage(_stageId) == true
        || DataAccountPlayer.PlayerInventory?.Equipments.Exists(
            piece => ItemHelper.GetRarity(ResourceType.Equipment, piece.Id) == RarityType.Ultimate) == true;

    protected override void LoadData(List<SheetRow> rows) => _stageId = rows[0].Int("condition_stageId");
}
