using System.Numerics;

namespace Eightfold;

/// <summary>A gift out of which the player takes what he likes best.</summary>
public sealed class ModuleUIConsumableItemSelect : AnimatorUGUIPanel
{
    private static readonly Color Complete = Color.Hex("#7BE495");

    private CellList<ModuleItemSelectReward> _allRewards = null!;
    private ItemRecord? _itemSelectData;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text SelectNumber { get; set; } = null!;
    [FromTemplate] private ScrollView Scroll { get; set; } = null!;
    [FromTemplate] private Template RewardSample { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    private List<Resource> Selected => [.. _allRewards.Cells.Where(cell => cell.IsSelected).Select(cell => cell.ItemData)];

    public void InitData(int itemSelectId)
    {
        var gift = _itemSelectData = ItemRecords.Find(TypeResources.ItemSelect, itemSelectId)!;
        Title.Content = gift.Name;
        Description.Content = UtilityGame.Format(Keys.CHOOSE_SOME_IN_REWARDS.Localize(), gift.MaxItemSelect);
        _allRewards.Show(gift.Rewards, (cell, reward) => cell.InitData(reward));
        Scroll.ScrollTo(Vector2.Zero);
        ShowNumber();
    }

    public void Claim()
    {
        ClaimButton.Interactable = false;
        ItemInteractsHandler.ItemSelectReward(_itemSelectData!.Id, Selected, refused: ShowNumber);
    }

    protected override void OnCreated()
    {
        _allRewards = new CellList<ModuleItemSelectReward>(RewardSample, RewardParent, made: cell => cell.Changed = ReloadSelected);
        BagSignals.ChangeConsumableItem.Listen(this, taken =>
        {
            // It may show another gift by now.
            if (taken == _itemSelectData?.Id) MainMenuCanvas.Instance?.ControllerPanel.Close(this);
        });
    }

    /// <summary>One too many is put back.</summary>
    private void ReloadSelected(ModuleItemSelectReward changed)
    {
        if (Selected.Count > _itemSelectData!.MaxItemSelect) changed.SetToggle(false);
        ShowNumber();
    }

    private void ShowNumber()
    {
        var (selected, most) = (Selected.Count, _itemSelectData!.MaxItemSelect);
        SelectNumber.Content = $"{selected}/{most}";
        SelectNumber.Color = selected == most ? Complete : Color.White;
        ClaimButton.Interactable = selected == most;
    }
}
