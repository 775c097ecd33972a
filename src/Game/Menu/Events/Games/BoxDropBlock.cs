using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Boxes that drop in the campaign during an event: how many the player found today, the drop rate on each map, and the
/// possible contents.
/// </summary>
public sealed class BoxDropBlock : EventBlock
{
    private const float DropIntervalSeconds = 0.12f, FallSeconds = 0.3f, FallHeight = 420;

    private readonly List<UiTransform> _pile = [];
    private CellList<BoxDropCell> _mapCells = null!;
    private BoxDrops? _drops;

    /// <summary>Sprites of the boxes, used in turn.</summary>
    public List<Sprite> BoxSprites { get; set; } = [];

    /// <summary>Positions of the boxes in the pile, in the order in which they are found.</summary>
    public List<Vector2> BoxPositions { get; set; } = [];

    /// <summary>Text below the number of boxes. {0} is the daily limit.</summary>
    [TextKey] public string CaptionKey { get; set; } = "";

    public override bool UpdatesEverySecond => true;

    [FromTemplate] private Template BoxTemplate { get; set; } = null!;
    [FromTemplate] private Transform Pile { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private Text CaptionText { get; set; } = null!;

    /// <summary>Time until the daily limit is reset; empty if there is no limit.</summary>
    [FromTemplate] private Text LimitResetTime { get; set; } = null!;
    /// <summary>Template for the drop rate on one map.</summary>
    [FromTemplate] private Template LandTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lands { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards PossibleContents { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        if (context.Get(liveEvent.BoxDropTable!)?.Content is not { } drops) return;
        var foundToday = ((PlayerEventBoxes)progress).DailyBoxCount;
        Count.Content = drops.MaxPerDay > 0 ? $"{foundToday}<color={TextColors.Primary}><size=44>/{drops.MaxPerDay}</size></color>"
            : foundToday.ToString(CultureInfo.InvariantCulture);
        Count.Color = drops.MaxPerDay > 0 && foundToday >= drops.MaxPerDay ? TextColors.Gold : foundToday > 0 ? TextColors.Good : TextColors.Primary;
        CaptionText.Content = UtilityGame.Format(CaptionKey.Localize(), drops.MaxPerDay);
        LimitResetTime.Content = drops.MaxPerDay > 0 && IEventCountdown.SecondsToNextDay(context) is { } secondsLeft
            ? UtilityGame.Format("new_limit_reset".Localize(), TimeHelper.FormatTime(secondsLeft))
            : "";
        if (_drops != drops) ShowDrops(_drops = drops);
        FillPile(Math.Min(foundToday, BoxPositions.Count));
    }

    protected override void OnCreated() => _mapCells = new CellList<BoxDropCell>(LandTemplate, Lands);

    /// <summary>Lists the drop rates of the maps and the possible contents.</summary>
    private void ShowDrops(BoxDrops drops)
    {
        _mapCells.Show(drops.MapDrops, (cell, mapDrop) => cell.Show(mapDrop));
        if (ItemRecords.Find(ResourceType.ChestItem, drops.ChestId) is { } chest && LootTables.Instance[chest.LootTableId] is { } lootTable)
            PossibleContents.Show([.. Enumerable.Range(0, lootTable.Rarities.Count)
                .SelectMany(rarity => lootTable.GetItemChances(rarity))
                .GroupBy(static entry => (entry.Item.Type, entry.Item.Id))
                .Select(duplicates => (duplicates.First().Item, string.Create(Text.Culture, $"{duplicates.Sum(static entry => entry.Chance) * 100:0.#}%")))]);
    }

    /// <summary>Adds the boxes that were found since the last visit to the pile, with an animation.</summary>
    private void FillPile(int count)
    {
        for (var (i, order) = (_pile.Count, 0); i < count; i++, order++)
        {
            var box = BoxTemplate.Create(Pile).Get<Image>()!;
            box.Sprite = BoxSprites[i % BoxSprites.Count];
            box.Rect.SizeDelta = box.Sprite.BodySize;
            _pile.Add(box.Rect);
            box.Rect.SlideTo(BoxPositions[i], FallSeconds).From(BoxPositions[i] + new Vector2(0, FallHeight))
                .Ease(Ease.InCubic).Delay(order * DropIntervalSeconds).InRealTime()
                .OnComplete(() => SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/falls_in")));
        }
        for (var i = 0; i < _pile.Count; i++) _pile[i].Object.ActiveSelf = i < count;
    }
}
