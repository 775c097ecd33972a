using System.Numerics;

namespace Eightfold;

/// <summary>Open chest whose rewards fly out and line up around it. The rarest one comes last, and is the largest.</summary>
public sealed class ChestPrizes : SceneComponent
{
    /// <summary>Maximum angle between two neighbouring rewards, in radians.</summary>
    private const float MaxAngleStep = 0.38f;

    /// <summary>Maximum angle between the first and the last reward, in radians.</summary>
    private const float MaxTotalAngle = 3;

    private const float RewardIntervalSeconds = 0.16f;
    private const float BestRewardDelaySeconds = 0.35f;

    /// <summary>Half axes of the ellipse on which the rewards line up.</summary>
    private static readonly Vector2 EllipseRadii = new(782, 570);
    private static readonly Vector2 EllipseCenter = new(0, 164);

    private readonly List<IInventoryEntry> _remaining = [];
    private CellList<InventoryCell> _cells = null!;
    private InventoryCell _best = null!;

    /// <summary>Whether all rewards have left the chest.</summary>
    public bool IsEmpty => _remaining.Count == 0;

    [FromTemplate] private Image Box { get; set; } = null!;
    [FromTemplate] private Image Lid { get; set; } = null!;

    /// <summary>Point inside the chest from which the rewards fly out.</summary>
    [FromTemplate] private UiTransform Inside { get; set; } = null!;

    [FromTemplate] private RarityLight Light { get; set; } = null!;
    [FromTemplate] private Template CellTemplate { get; set; } = null!;

    /// <summary>Parent of all rewards but the rarest.</summary>
    [FromTemplate] private Transform Around { get; set; } = null!;

    [FromTemplate] private Template BestTemplate { get; set; } = null!;

    /// <summary>Parent of the rarest reward.</summary>
    [FromTemplate] private Transform Above { get; set; } = null!;

    [FromTemplate] private Text BestName { get; set; } = null!;
    [FromTemplate] private SceneObject DoneButton { get; set; } = null!;

    /// <summary>Whether this number of rewards fits around a chest.</summary>
    public static bool CanFit(int prizeCount) => prizeCount is > 0 and <= 12;

    public void Show(RarityType chestRarity, IEnumerable<IInventoryEntry> prizes)
    {
        Object.ActiveSelf = true;
        DoneButton.ActiveSelf = BestName.Object.ActiveSelf = false;
        Box.Sprite = World.Assets.Sprite($"chest/box_{(int)chestRarity}");
        Lid.Sprite = World.Assets.Sprite($"chest/open_{(int)chestRarity}");
        _remaining.Clear();
        _remaining.AddRange(prizes.OrderBy(RarityOf));
        Light.Show(RarityOf(_remaining[^1]));
        ArrangeCells();
        SoundManager.Instance.PlaySound(SoundType.OpenChest);
        Start(RevealInSequence());
    }

    /// <summary>Lets all remaining rewards fly out immediately.</summary>
    public void RevealAll()
    {
        StopRoutines();
        while (!IsEmpty) RevealNext();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<InventoryCell>(CellTemplate, Around, ShowDetailsOnClick);
        _best = BestTemplate.Create(Above).Get<InventoryCell>()!;
        ShowDetailsOnClick(_best);
    }

    private static void ShowDetailsOnClick(InventoryCell cell) => cell.SetOnClick(pressed => RewardDetails.ShowDetail(pressed.Entry!));

    private static RarityType RarityOf(IInventoryEntry prize) => ItemHelper.GetRarity(prize.GetResourceType(), prize.GetId());

    private void ArrangeCells()
    {
        var otherCount = _remaining.Count - 1;
        var step = Math.Min(MaxAngleStep, MaxTotalAngle / Math.Max(1, otherCount - 1));
        _cells.Show(_remaining[..^1], (cell, prize) => Hide(cell, prize));
        for (var i = 0; i < otherCount; i++)
        {
            // The rarest rewards are in the middle, in front of the chest. The others alternate to the left and right of them.
            var order = otherCount - 1 - i;
            var angle = step * ((order + 1) / 2 * (order % 2 == 0 ? 1 : -1) + (otherCount % 2 == 0 ? 0.5f : 0));
            _cells.Cells[i].Rect.AnchoredPosition = EllipseCenter + EllipseRadii * new Vector2(MathF.Sin(angle), -MathF.Cos(angle));
        }
        Hide(_best, _remaining[^1]);
    }

    private static void Hide(InventoryCell cell, IInventoryEntry prize)
    {
        cell.LoadItem(prize);
        cell.Object.Get<RewardReveal>()!.Hide();
    }

    private IEnumerator<Wait> RevealInSequence()
    {
        yield return Wait.RealSeconds(BestRewardDelaySeconds);
        while (!IsEmpty)
        {
            if (_remaining.Count == 1) yield return Wait.RealSeconds(BestRewardDelaySeconds);
            RevealNext();
            yield return Wait.RealSeconds(RewardIntervalSeconds);
        }
    }

    private void RevealNext()
    {
        var (prize, isBest) = (_remaining[0], _remaining.Count == 1);
        var cell = isBest ? _best : _cells.Cells.First(cell => ReferenceEquals(cell.Entry, prize));
        _remaining.RemoveAt(0);
        cell.Object.Get<RewardReveal>()!.FlyIn(RarityOf(prize), Inside);
        if (!isBest) return;
        BestName.Content = ItemTexts.GetName(prize.GetResourceType(), prize.GetId());
        BestName.Color = ItemHelper.GetRarityColor(RarityOf(prize));
        DoneButton.ActiveSelf = BestName.Object.ActiveSelf = true;
    }
}
