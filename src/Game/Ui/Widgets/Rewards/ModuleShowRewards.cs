using System.Numerics;

namespace Eightfold;

/// <summary>A strip of rewards; a press on one shows what it is.</summary>
public sealed class ModuleShowRewards : SceneComponent
{
    /// <summary>From one that appears to the next.</summary>
    private const float Between = 0.1f;

    private const float Counting = 2;

    private CellList<ModuleItemReward> _cells = null!;

    /// <summary>These say nothing more when they are pressed; the amount doesn't matter.</summary>
    public List<Resource> AnyResourcesNotShowDetail { get; } = [];

    /// <summary>What a press does while these can be had; null as long as it only says what they are.</summary>
    public Action? Taken { get; set; }

    /// <summary>The first ones are gear that is there already: a press shows how each piece has turned out.</summary>
    public IReadOnlyList<PlayerEquipment> Pieces { get; set; } = [];

    internal IEnumerable<ModuleItemReward> Shown => _cells.Cells.Where(static cell => cell.Object.ActiveSelf);

    [FromTemplate] private Template ItemRewardTemplate { get; set; } = null!;

    [FromTemplate] private Transform RewardContentPos { get; set; } = null!;

    /// <param name="rewardList">Those of which there are 0 are left out.</param>
    public void GenerateRewards(IReadOnlyList<Resource>? rewardList, string formatValue = "{0}", bool isClaimed = false) =>
        _cells.Show([.. (rewardList ?? []).Where(reward => reward.Value != 0)], (cell, reward) => cell.InitData(reward, formatValue, isClaimed));

    /// <summary>They come one after the other; where they are too many for the strip, all are smaller.</summary>
    public void Reveal(float delay)
    {
        Transform.LocalScale = new Vector3(MathF.Min(1, Rect.Size.X / Object.Get<RowLayout>()!.MeasureWidth().Preferred));
        foreach (var cell in Shown)
        {
            cell.Appear(delay);
            delay += Between;
        }
    }

    /// <summary>There is more of what it shows: the numbers count up to that.</summary>
    public void Add(IEnumerable<Resource> more)
    {
        foreach (var earned in more)
            if (Shown.FirstOrDefault(cell => cell.ItemData.Type == earned.Type && cell.ItemData.Id == earned.Id).OrNull() is { } cell)
                cell.TweenChangeTextNumb(cell.ItemData.Value + earned.Value, Counting);
    }

    /// <summary>Things, each with something else than its number below it.</summary>
    public void Show(IReadOnlyList<(Resource Thing, string Caption)> things) => _cells.Show(things, (cell, thing) =>
    {
        cell.InitData(thing.Thing, "", isClaimed: false);
        cell.Caption = thing.Caption;
    });

    /// <summary>The same as stages of a way: an arrow, the last part of a cell, leads from each to the next.</summary>
    public void GenerateRewardsExpedition(IReadOnlyList<Resource>? rewardList, string formatValue = "{0}", bool isClaimed = false)
    {
        GenerateRewards(rewardList, formatValue, isClaimed);
        var shown = Shown.ToList();
        foreach (var cell in shown) cell.Transform.Child(cell.Transform.ChildCount - 1).Object.ActiveSelf = cell != shown[^1];
    }

    public void ClearView() => _cells.HideAll();

    protected override void OnCreated() => _cells = new CellList<ModuleItemReward>(
        ItemRewardTemplate, RewardContentPos, made: cell => cell.SetOnClick(OnClickReward));

    private void OnClickReward(ModuleItemReward cell)
    {
        var place = Shown.TakeWhile(other => other != cell).Count();
        if (Taken is { } take) take();
        else if (place < Pieces.Count) RewardDetails.ShowDetail(Pieces[place]);
        else if (!AnyResourcesNotShowDetail.Exists(hidden => hidden.Type == cell.ItemData.Type && hidden.Id == cell.ItemData.Id))
            RewardDetails.OnClickReward(cell);
    }
}
