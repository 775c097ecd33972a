using System.Numerics;

namespace Eightfold;

/// <summary>
/// Screen that reveals new rewards one after another. The first press reveals the remaining ones at once, the next one
/// closes the screen.
/// </summary>
public sealed class ModuleUIRewardScreen : ModuleNonAnimatorPanel
{
    private const int MostInRow = 7;
    private const int MostRows = 3;
    private const float LeastScale = 0.85f;
    private const float LargestScale = 1.4f;

    /// <summary>Seconds for which the chest shakes before it opens.</summary>
    private const float WrappingSeconds = 0.9f;

    /// <summary>Additional seconds after revealing a rare reward.</summary>
    private const float RareSeconds = 0.3f;

    private CellList<ModuleItemAccessory> _cells = null!;
    private Action? _closed;

    /// <summary>Rewards that haven't been revealed yet, in order.</summary>
    private readonly Queue<(RewardReveal Cell, RarityType Rarity)> _coming = [];

    private bool _canClose = true;

    /// <summary>Delay before the first reward, in seconds.</summary>
    public float SecondDelayShowReward { get; set; } = 0.4f;

    /// <summary>Total duration of the reveal in seconds, for any number of rewards.</summary>
    public float VfxSecondExecuted { get; set; } = 0.4f;

    /// <summary>Seconds until a press can close the screen.</summary>
    public float SecondDelayClose { get; set; } = 1;

    public override bool CanClose => _canClose;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform RewardParent { get; set; } = null!;
    [FromTemplate] private SceneObject TapToClose { get; set; } = null!;

    /// <summary>Glow in the colour of the rarest reward.</summary>
    [FromTemplate] private RarityLight Light { get; set; } = null!;

    /// <summary>Container that the rewards come out of, for example a chest.</summary>
    [FromTemplate] private Image Wrapping { get; set; } = null!;

    [FromTemplate] private SceneObject Burst { get; set; } = null!;

    /// <summary>Only on the screen for several rewards.</summary>
    [FromTemplate] private GridLayout? Grid { get; set; }

    /// <summary>
    /// Clips the rewards that are scrolled out of view. If there is nothing to scroll it is disabled, because it would
    /// also clip the glow.
    /// </summary>
    [FromTemplate] private ClipArea? View { get; set; }

    /// <summary>Name and rarity of the reward. Only on the screen for a single reward.</summary>
    [FromTemplate] private Text? ResourceName { get; set; }

    [FromTemplate] private Text? ResourceRarity { get; set; }

    /// <param name="wrapping">Image of the container that the rewards come out of; null for none.</param>
    public void Show(IReadOnlyList<ICellViewInventoryData> entries, Action? onClose, Sprite? wrapping = null)
    {
        // If the previous rewards are still shown, their callback is called now.
        Take(ref _closed)?.Invoke();
        _closed = onClose;
        _canClose = false;
        StopRoutines();
        _coming.Clear();
        TapToClose.ActiveSelf = Wrapping.Object.ActiveSelf = Burst.ActiveSelf = false;
        Light.Show(entries.Max(RarityOf));
        if (Grid.OrNull() is { } grid) Arrange(grid, entries.Count);
        if (ResourceName.OrNull() is { } name) Present(name, ResourceRarity!, entries[0]);
        _cells.Show(entries, (cell, entry) =>
        {
            cell.LoadItem(entry);
            var reveal = cell.Object.Get<RewardReveal>()!;
            reveal.Hide();
            _coming.Enqueue((reveal, RarityOf(entry)));
        });
        Start(Reveal(wrapping));
        After(Wait.RealSeconds(SecondDelayClose + (wrapping is null ? 0 : WrappingSeconds)), () => _canClose = TapToClose.ActiveSelf = true);
    }

    public override void Close()
    {
        if (!_canClose) return;
        if (_coming.Count > 0)
        {
            BringAll();
            return;
        }
        base.Close();
        Take(ref _closed)?.Invoke();
    }

    protected override void OnCreated() => _cells = new CellList<ModuleItemAccessory>(
        CellTemplate, RewardParent, made: cell => cell.SetOnClick(pressed => RewardDetails.ShowDetail(pressed.DataOfView!)));

    /// <summary>When the player returns from another panel, the remaining rewards are revealed at once.</summary>
    protected override void OnShow()
    {
        if (!IsBack) return;
        BringAll();
        _canClose = TapToClose.ActiveSelf = true;
    }

    private static RarityType RarityOf(ICellViewInventoryData entry) => ItemHelper.GetRarityByResource(entry.GetTypeResource(), entry.GetId());

    /// <summary>Arranges the rewards in rows of the same length. A few rewards are scaled up, and too many can be scrolled.</summary>
    private void Arrange(GridLayout grid, int count)
    {
        var rows = (count + MostInRow - 1) / MostInRow;
        var scale = rows > MostRows ? 1 : Math.Clamp(2.5f / rows, LeastScale, LargestScale);
        grid.Columns = (count + rows - 1) / rows;
        grid.Rect.LocalScale = new Vector3(new Vector2(scale), 1);
        View!.Enabled = rows > MostRows;
    }

    private static void Present(Text name, Text rarityName, ICellViewInventoryData entry)
    {
        var rarity = RarityOf(entry);
        name.Content = ThingTexts.GetLocalizeFromType(entry.GetTypeResource(), entry.GetId()).ToUpper();
        rarityName.Content = ItemHelper.GetRarityName(rarity);
        rarityName.Color = ItemHelper.GetRarityColor(rarity);
    }

    private void BringAll()
    {
        StopRoutines();
        while (_coming.Count > 0) Bring();
    }

    private RarityType Bring()
    {
        var (cell, rarity) = _coming.Dequeue();
        cell.Play(rarity, Light.Rect);
        return rarity;
    }

    private IEnumerator<Wait> Reveal(Sprite? wrapping)
    {
        if (wrapping is not null)
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.OpenChest);
            Wrapping.Sprite = wrapping.Enlarged(4);
            Wrapping.Object.ActiveSelf = true;
            yield return Wait.RealSeconds(WrappingSeconds);
            Wrapping.Object.ActiveSelf = false;
            Burst.ActiveSelf = true;
        }
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        yield return Wait.RealSeconds(SecondDelayShowReward);
        for (var pause = VfxSecondExecuted / _coming.Count; _coming.Count > 0;)
            yield return Wait.RealSeconds(pause + (RewardReveal.IsRare(Bring()) ? RareSeconds : 0));
    }
}
