using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Boxes that drop in the campaign during an event: how many the player found today, the drop rate of each world, and
/// the possible contents.
/// </summary>
public sealed class BoxBlock : EventBlock
{
    private const float SecondsBetween = 0.12f, SecondsToFall = 0.3f, Height = 420;

    private readonly List<UiTransform> _found = [];
    private CellList<BoxLand> _lands = null!;
    private BoxDrops? _drops;

    /// <summary>Sprites of the boxes, used in turn.</summary>
    public List<Sprite> Pictures { get; set; } = [];

    /// <summary>Positions of the boxes in the pile, in the order in which they are found.</summary>
    public List<Vector2> Places { get; set; } = [];

    /// <summary>Text below the number of boxes. {0} is the daily limit.</summary>
    [TextKey] public string Caption { get; set; } = "";

    public override bool IsTimed => true;

    [FromTemplate] private Template FoundTemplate { get; set; } = null!;
    [FromTemplate] private Transform Pile { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private Text Line { get; set; } = null!;

    /// <summary>Time until the daily limit is reset; empty if there is no limit.</summary>
    [FromTemplate] private Text More { get; set; } = null!;
    [FromTemplate] private Template LandTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lands { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Inside { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        if (now.Get(live.Drops!)?.Content is not { } drops) return;
        var found = ((PlayerEventBoxes)standing).DailyBoxCount;
        Count.Content = drops.Limit > 0 ? $"{found}<color={Ink.Bright}><size=44>/{drops.Limit}</size></color>" : found.ToString(CultureInfo.InvariantCulture);
        Count.Color = drops.Limit > 0 && found >= drops.Limit ? Ink.Gold : found > 0 ? Ink.Good : Ink.Bright;
        Line.Content = UtilityGame.Format(Caption.Localize(), drops.Limit);
        More.Content = drops.Limit > 0 && IEventClock.ToNextDay(now) is { } wait
            ? UtilityGame.Format("new_limit_reset".Localize(), TimeHelper.ToTimeSpanString(wait))
            : "";
        if (_drops != drops) Tell(_drops = drops);
        Heap(Math.Min(found, Places.Count));
    }

    protected override void OnCreated() => _lands = new CellList<BoxLand>(LandTemplate, Lands);

    /// <summary>Lists the drop rates of the worlds and the possible contents.</summary>
    private void Tell(BoxDrops drops)
    {
        _lands.Show(drops.Lands, (cell, land) => cell.Show(land));
        if (ItemRecords.Find(TypeResources.ChestItem, drops.Chest) is { } chest && ItemRatePacks.Instance[chest.LootTable] is { } pack)
            Inside.Show([.. Enumerable.Range(0, pack.ItemRarities.Count)
                .SelectMany(rarity => pack.Chances(rarity))
                .GroupBy(static thing => (thing.Thing.Type, thing.Thing.Id))
                .Select(same => (same.First().Thing, string.Create(Text.Culture, $"{same.Sum(static thing => thing.Chance) * 100:0.#}%")))]);
    }

    /// <summary>Drops the boxes onto the pile that were found since the last visit.</summary>
    private void Heap(int count)
    {
        for (var (i, order) = (_found.Count, 0); i < count; i++, order++)
        {
            var box = FoundTemplate.Create(Pile).Get<Image>()!;
            box.Sprite = Pictures[i % Pictures.Count];
            box.Rect.SizeDelta = box.Sprite.BodySize;
            _found.Add(box.Rect);
            box.Rect.SlideTo(Places[i], SecondsToFall).From(Places[i] + new Vector2(0, Height)).Ease(Ease.InCubic).Delay(order * SecondsBetween).InRealTime()
                .OnComplete(() => SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/falls_in")));
        }
        for (var i = 0; i < _found.Count; i++) _found[i].Object.ActiveSelf = i < count;
    }
}
