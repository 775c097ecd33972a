using System.Numerics;

namespace Eightfold;

/// <summary>
/// Screen that reveals new rewards one after another. The first press reveals all remaining ones immediately, and the
/// next one closes the screen.
/// </summary>
public sealed class ModuleUIRewardScreen : UnanimatedPanel
{
    private const int MaxPerRow = 7;
    private const int MaxRows = 3;
    private const float MinScale = 0.85f;
    private const float MaxScale = 1.4f;

    /// <summary>Seconds for which the chest shakes before it opens.</summary>
    private const float ChestShakeSeconds = 0.9f;

    /// <summary>Additional seconds after revealing a rare reward.</summary>
    private const float RarePauseSeconds = 0.3f;

    private CellList<InventoryCell> _cells = null!;
    private Action? _onClosed;

    /// <summary>Rewards that haven't been revealed yet, in order.</summary>
    private readonly Queue<(RewardReveal Cell, RarityType Rarity)> _unrevealed = [];

    private bool _canClose = true;

    /// <summary>Delay before the first reward, in seconds.</summary>
    public float FirstRevealDelaySeconds { get; set; } = 0.4f;

    /// <summary>Total duration of the reveal in seconds, for any number of rewards.</summary>
    public float RevealSeconds { get; set; } = 0.4f;

    /// <summary>Seconds until a press can close the screen.</summary>
    public float CloseDelaySeconds { get; set; } = 1;

    public override bool CanClose => _canClose;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private SceneObject TapToClose { get; set; } = null!;

    /// <summary>Glow in the colour of the rarest reward.</summary>
    [FromTemplate] private RarityLight Light { get; set; } = null!;

    /// <summary>Container that the rewards come out of, for example a chest.</summary>
    [FromTemplate] private Image Wrapping { get; set; } = null!;

    /// <summary>Effect for the opening of the container.</summary>
    [FromTemplate] private SceneObject Burst { get; set; } = null!;

    /// <summary>Layout of the rewards; null on the screen for a single reward.</summary>
    [FromTemplate] private GridLayout? Grid { get; set; }

    /// <summary>
    /// Clips the rewards that are scrolled out of view. If there is nothing to scroll it is disabled, because it would
    /// also clip the glow.
    /// </summary>
    [FromTemplate] private ClipArea? View { get; set; }

    /// <summary>Name of the reward. Like the rarity, it exists only on the screen for a single reward.</summary>
    [FromTemplate] private Text? ResourceName { get; set; }

    [FromTemplate] private Text? ResourceRarity { get; set; }

    /// <param name="container">Image of the container that the rewards come out of; null for none.</param>
    public void Show(IReadOnlyList<IInventoryEntry> entries, Action? onClose, Sprite? container = null)
    {
        // If the previous rewards are still shown, their callback is called now.
        TakeCallback(ref _onClosed)?.Invoke();
        _onClosed = onClose;
        _canClose = false;
        StopRoutines();
        _unrevealed.Clear();
        TapToClose.ActiveSelf = Wrapping.Object.ActiveSelf = Burst.ActiveSelf = false;
        Light.Show(entries.Max(RarityOf));
        if (Grid.OrNull() is { } grid) Arrange(grid, entries.Count);
        if (ResourceName.OrNull() is { } name) ShowName(name, ResourceRarity!, entries[0]);
        _cells.Show(entries, (cell, entry) =>
        {
            cell.LoadItem(entry);
            var reveal = cell.Object.Get<RewardReveal>()!;
            reveal.Hide();
            _unrevealed.Enqueue((reveal, RarityOf(entry)));
        });
        Start(RevealInSequence(container));
        After(Wait.RealSeconds(CloseDelaySeconds + (container is null ? 0 : ChestShakeSeconds)), () => _canClose = TapToClose.ActiveSelf = true);
    }

    public override void Close()
    {
        if (!_canClose) return;
        if (_unrevealed.Count > 0)
        {
            RevealAll();
            return;
        }
        base.Close();
        TakeCallback(ref _onClosed)?.Invoke();
    }

    protected override void OnCreated() => _cells = new CellList<InventoryCell>(
        CellTemplate, RewardParent, onCreated: cell => cell.SetOnClick(pressed => RewardDetails.ShowDetail(pressed.Entry!)));

    /// <summary>Reveals the remaining rewards immediately when the player returns from another panel.</summary>
    protected override void OnShow()
    {
        if (!IsReturning) return;
        RevealAll();
        _canClose = TapToClose.ActiveSelf = true;
    }

    private static RarityType RarityOf(IInventoryEntry entry) => ItemHelper.GetRarity(entry.GetResourceType(), entry.GetId());

    /// <summary>Arranges the rewards in rows of the same length. A few rewards are scaled up, and too many can be scrolled.</summary>
    private void Arrange(GridLayout grid, int count)
    {
        var rows = (count + MaxPerRow - 1) / MaxPerRow;
        var scale = rows > MaxRows ? 1 : Math.Clamp(2.5f / rows, MinScale, MaxScale);
        grid.Columns = (count + rows - 1) / rows;
        grid.Rect.LocalScale = new Vector3(new Vector2(scale), 1);
        View!.Enabled = rows > MaxRows;
        // A height of 0 makes the grid as high as its rows would be without scaling.
        grid.Rect.SizeDelta = new Vector2(0, View.Enabled ? 0 : View.Rect.Size.Y);
    }

    private static void ShowName(Text name, Text rarityName, IInventoryEntry entry)
    {
        var rarity = RarityOf(entry);
        name.Content = ItemTexts.GetName(entry.GetResourceType(), entry.GetId()).ToUpper();
        rarityName.Content = ItemHelper.GetRarityName(rarity);
        rarityName.Color = ItemHelper.GetRarityColor(rarity);
    }

    private void RevealAll()
    {
        StopRoutines();
        while (_unrevealed.Count > 0) RevealNext();
    }

    private RarityType RevealNext()
    {
        var (cell, rarity) = _unrevealed.Dequeue();
        cell.FlyIn(rarity, Light.Rect);
        return rarity;
    }

    private IEnumerator<Wait> RevealInSequence(Sprite? container)
    {
        if (container is not null)
        {
            SoundManager.Instance.PlaySound(SoundType.OpenChest);
            Wrapping.Sprite = container.Enlarged(4);
            Wrapping.Object.ActiveSelf = true;
            yield return Wait.RealSeconds(ChestShakeSeconds);
            Wrapping.Object.ActiveSelf = false;
            Burst.ActiveSelf = true;
        }
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        yield return Wait.RealSeconds(FirstRevealDelaySeconds);
        for (var interval = RevealSeconds / _unrevealed.Count; _unrevealed.Count > 0;)
            yield return Wait.RealSeconds(interval + (RewardReveal.IsRare(RevealNext()) ? RarePauseSeconds : 0));
    }
}
