/*
 * Runs the hungry chest: it lists the exchange offers as rows and, after an exchange, animates the
 * chest eating the items and spitting out the rewards. A row reports an exchange through its Eaten
 * callback, which leads to Eat; Eat stores the reward and starts the Chew routine. The stored
 * reward stands for a toast that is still owed. Tell shows and clears it, whether it is reached
 * from the end of the animation, from deactivation or from the next meal, so a reward gets a
 * single toast.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Hungry chest: a monster that exchanges the player's gear and runes for rewards.</summary>
public sealed class ScrapBlock : EventBlock
{
    private const int Bites = 3;
    /// <summary>
    /// Open is no duration but the z rotation of the open lid.
    /// </summary>
    private const float SecondsToSlurp = 0.4f, SecondsToBite = 0.2f, SecondsToHoldStill = 0.6f, SecondsToCough = 0.45f, Open = 13;

    /// <summary>Scale of an item inside the chest's mouth.</summary>
    private const float Swallowed = 0.35f;

    /// <summary>Offset from the mouth to where the rewards are spat out.</summary>
    private static readonly Vector2 Cough = new(-150, 250);

    private CellList<ScrapRow> _rows = null!;
    private CellList<Image> _morsels = null!;
    private FullReward? _eaten;
    private Routine? _meal;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;
    [FromTemplate] private Transform Rows { get; set; } = null!;
    [FromTemplate] private Transform Body { get; set; } = null!;
    [FromTemplate] private Transform Lid { get; set; } = null!;
    [FromTemplate] private SceneObject Tongue { get; set; } = null!;
    [FromTemplate] private Template MorselTemplate { get; set; } = null!;
    [FromTemplate] private UiTransform Mouth { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var offers = now.Get(Loaders.EventEnhanceScrapData)?.Content.Offers ?? [];
        // Without event data the list is empty and no row is filled. The cast demands that the
        // progress object is a PlayerEventEnhanceScrap.
        _rows.Show(offers, (row, offer) => row.Show(offer, (PlayerEventEnhanceScrap)standing));
        // Only the first offer that is ready has a golden button.
        var first = _rows.Cells.FirstOrDefault(row => row.Object.ActiveSelf && row.IsFull);
        // Needs a second pass, because the golden row is known only after every row has updated
        // its selection. If none is full, first is null and no button turns golden.
        foreach (var row in _rows.Cells) row.ShowButton(isGold: row == first);
    }

    protected override void OnCreated()
    {
        _rows = new CellList<ScrapRow>(RowTemplate, Rows, row => row.Eaten = Eat);
        _morsels = new CellList<Image>(MorselTemplate, Mouth);
    }

    protected override void OnActivated() => Gape();

    /// <summary>Shows the reward at once if the player leaves during the animation.</summary>
    protected override void OnDeactivated() => Tell();

    /// <summary>Plays the animation: the chest swallows the items, chews, and spits out the rewards.</summary>
    private void Eat(List<(Sprite? Icon, UiTransform Slot)> food, FullReward eaten)
    {
        // Must run before _eaten is overwritten, or the toast of a meal still being animated would
        // be lost.
        Tell();
        _eaten = eaten;
        ShopSignals.Changed.Post();
        // An old routine left running would hide the new morsels and tell the new reward too
        // early.
        _meal?.Stop();
        if (!IsActive) Tell();
        else _meal = Start(Chew(food, eaten));
    }

    /// <summary>
    /// Waits in real time, nominally 0.4 + 3 × 0.2 + 0.6 + 0.45 = 2.05 seconds from the first slurp
    /// to the toast.
    /// </summary>
    private IEnumerator<Wait> Chew(List<(Sprite? Icon, UiTransform Slot)> food, FullReward eaten)
    {
        Play("event/chest_slurps");
        _morsels.Show(food, (morsel, thing) =>
        {
            morsel.Sprite = thing.Icon;
            morsel.Rect.SlideTo(Vector2.Zero, SecondsToSlurp).From(thing.Slot.To(Mouth, thing.Slot.Area.Center)).Ease(Ease.InCubic).InRealTime();
            morsel.Transform.ScaleTo(Swallowed, SecondsToSlurp).From(Vector3.One).Ease(Ease.InCubic).InRealTime();
        });
        yield return Wait.RealSeconds(SecondsToSlurp);
        _morsels.HideAll();
        Tongue.ActiveSelf = false;
        Play("event/chest_bites");
        for (var bite = 0; bite < Bites; bite++)
        {
            // The lid shuts within half a bite and stays shut for the other half, before the next
            // bite starts again from half open.
            Lid.TurnTo(Vector3.Zero, SecondsToBite / 2).From(new Vector3(0, 0, Open / 2)).InRealTime();
            Body.ScaleTo(1, SecondsToBite).From(new Vector3(1.06f, 0.9f, 1)).Ease(Ease.OutBack).InRealTime();
            yield return Wait.RealSeconds(SecondsToBite);
        }
        yield return Wait.RealSeconds(SecondsToHoldStill);
        Play("event/chest_burps");
        // Has to come before the rewards are shown, since Gape hides all morsels.
        Gape();
        _morsels.Show([.. eaten.Rewards.Index()], (morsel, thing) =>
        {
            morsel.Sprite = IconHelper.GetSpriteResource(thing.Item);
            // Spreads the rewards in a row: with a width of 100, the third one (index 2) lands at
            // x = -150 + 200 = 50.
            morsel.Rect.SlideTo(Cough + new Vector2(morsel.Rect.Size.X * thing.Index, 0), SecondsToCough).From(Vector2.Zero).Ease(Ease.OutCubic).InRealTime();
            morsel.Transform.ScaleTo(1, SecondsToCough).From(new Vector3(Swallowed)).Ease(Ease.OutBack).InRealTime();
        });
        yield return Wait.RealSeconds(SecondsToCough);
        _morsels.HideAll();
        Tell();
    }

    /// <summary>
    /// Restores the resting pose. Activation needs it too, because an animation that was cut short
    /// can leave the tongue hidden and the body squashed.
    /// </summary>
    private void Gape()
    {
        _morsels.HideAll();
        Tongue.ActiveSelf = true;
        Body.LocalScale = Vector3.One;
        Lid.TurnTo(new Vector3(0, 0, Open), 0.25f).Ease(Ease.OutBack).InRealTime();
    }

    private void Tell()
    {
        if (_eaten is not { } eaten) return;
        _eaten = null;
        RewardLists.ShowToastRewards(eaten);
    }

    private static void Play(string sound) => SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>(sound));
}
