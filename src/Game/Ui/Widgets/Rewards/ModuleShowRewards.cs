using System.Numerics;

namespace Eightfold;

/// <summary>Row of rewards. A press on one shows its details.</summary>
public sealed class ModuleShowRewards : SceneComponent
{
    private const float RevealIntervalSeconds = 0.1f;

    private const float CountUpSeconds = 2;

    private CellList<ModuleItemReward> _cells = null!;

    /// <summary>Rewards that don't show details when they are pressed. Only their type and id matter, not the amount.</summary>
    public List<Resource> RewardsWithoutDetails { get; } = [];

    /// <summary>Called when a reward is pressed, instead of showing its details. Null if the rewards can't be claimed now.</summary>
    public Action? ClaimPressed { get; set; }

    /// <summary>
    /// Gear that the first cells represent, in the same order. A press on one of these cells shows the actual bonuses
    /// of the piece.
    /// </summary>
    public IReadOnlyList<EquipmentPiece> Gear { get; set; } = [];

    internal IEnumerable<ModuleItemReward> VisibleCells => _cells.Cells.Where(static cell => cell.Object.ActiveSelf);

    [FromTemplate] private Template ItemRewardTemplate { get; set; } = null!;

    /// <summary>Parent of the cells.</summary>
    [FromTemplate] private Transform RewardContentPos { get; set; } = null!;

    /// <param name="rewardList">Rewards. Those with an amount of 0 are left out.</param>
    public void ShowRewards(IReadOnlyList<Resource>? rewardList, string amountFormat = "{0}", bool isClaimed = false) =>
        _cells.Show([.. (rewardList ?? []).Where(reward => reward.Value != 0)], (cell, reward) => cell.InitData(reward, amountFormat, isClaimed));

    /// <summary>Fades the rewards in one after another. If they don't fit into the row, all are scaled down.</summary>
    public void Reveal(float delay)
    {
        Transform.LocalScale = new Vector3(MathF.Min(1, Rect.Size.X / Object.Get<RowLayout>()!.MeasureWidth().Preferred));
        foreach (var cell in VisibleCells)
        {
            cell.Appear(delay);
            delay += RevealIntervalSeconds;
        }
    }

    /// <summary>Adds to the amounts that are shown, with a counting animation.</summary>
    public void Add(IEnumerable<Resource> additional)
    {
        foreach (var reward in additional)
            if (VisibleCells.FirstOrDefault(cell => cell.Entry.Type == reward.Type && cell.Entry.Id == reward.Id).OrNull() is { } cell)
                cell.AnimateAmount(cell.Entry.Value + reward.Value, CountUpSeconds);
    }

    /// <summary>Shows items with a caption instead of an amount.</summary>
    public void Show(IReadOnlyList<(Resource Item, string Caption)> items) => _cells.Show(items, (cell, entry) =>
    {
        cell.InitData(entry.Item, "", isClaimed: false);
        cell.Caption = entry.Caption;
    });

    /// <summary>Shows rewards as a sequence, with an arrow from each to the next. The arrow is the last child of each cell.</summary>
    public void ShowRewardSequence(IReadOnlyList<Resource>? rewardList, string amountFormat = "{0}", bool isClaimed = false)
    {
        ShowRewards(rewardList, amountFormat, isClaimed);
        var shown = VisibleCells.ToList();
        foreach (var cell in shown) cell.Transform.Child(cell.Transform.ChildCount - 1).Object.ActiveSelf = cell != shown[^1];
    }

    public void HideAll() => _cells.HideAll();

    protected override void OnCreated() => _cells = new CellList<ModuleItemReward>(
        ItemRewardTemplate, RewardContentPos, onCreated: cell => cell.SetOnClick(OnClickReward));

    private void OnClickReward(ModuleItemReward cell)
    {
        var index = VisibleCells.TakeWhile(other => other != cell).Count();
        if (ClaimPressed is { } claim) claim();
        else if (index < Gear.Count) RewardDetails.ShowDetail(Gear[index]);
        else if (!RewardsWithoutDetails.Exists(hidden => hidden.Type == cell.Entry.Type && hidden.Id == cell.Entry.Id))
            RewardDetails.ShowDetailOfCell(cell);
    }
}
