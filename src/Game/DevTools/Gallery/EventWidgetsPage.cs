/*
 * Fills a gallery page with sample cells for quests, maze rewards, trading and equipment.
 * OnFirstFrame gives two live events made-up progress before it adds any cells, then small helpers
 * create each cell under a caption and put it into a fixed state. Afterwards the page reacts to
 * input: a press on a trade cell toggles its selection, holding the food cell counts up
 * experience, and Travel moves the traveller.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Gallery page with the widgets of live events, sales and reward tracks, in every state.</summary>
public sealed class EventWidgetsPage : WidgetStatesPage
{
    /// <summary>
    /// Goes into the maze progress and also serves as the id of the "Wished for" reward, so that
    /// cell matches the selection while ids 1 and 3 don't.
    /// </summary>
    private const int SelectedMainRewardId = 2;

    private static readonly Resource Gems = new(ResourceType.Money, (int)MoneyType.Gem, 120);
    private static readonly Resource Runes = new(ResourceType.Rune, 4002, 3);
    private static readonly Resource Chest = new(ResourceType.ChestItem, 5, 1);

    [FromTemplate] private Transform Events { get; set; } = null!;
    /// <summary>Cells with items in different states.</summary>
    [FromTemplate] private Transform Items { get; set; } = null!;
    /// <summary>Rewards along an expedition's route.</summary>
    [FromTemplate] private ModuleShowRewards RouteRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowEquipments Gear { get; set; } = null!;
    [FromTemplate] private UiTransform Traveller { get; set; } = null!;
    [FromTemplate] private Transform[] Places { get; set; } = [];

    /// <summary>Called by the button. Moves the traveller to the farthest of the places.</summary>
    public void Travel()
    {
        // Ends a move still under way, so that two routines don't set the traveller's position at
        // once.
        StopRoutines();
        // Measured from where the traveller is now, even in mid-move. Places needs at least one
        // entry, because MaxBy returns null for an empty array and reading place.Position would
        // throw.
        var place = Places.MaxBy(place => Vector3.Distance(place.Position, Traveller.Position))!;
        Start(UIAnimationUtils.MoveToPosition(Traveller, place.Position, new Curve(new Curve.Key(0, 0), new Curve.Key(0.5f, 2.5f))));
    }

    protected override void OnCreated() => TradeItemCell.AnyPressed += SelectItem;

    /// <summary>
    /// The event is static and outlives the page. Without this, building the page again would
    /// subscribe SelectItem twice, and one press would toggle the selection on and straight off
    /// again.
    /// </summary>
    protected override void OnTeardown() => TradeItemCell.AnyPressed -= SelectItem;

    protected override void OnFirstFrame()
    {
        LiveEvents.SevenDayChallenge.TypedProgress = new PlayerEventQuests();
        LiveEvents.MazeOfLove.TypedProgress = new PlayerEventValentineMazeOfLove { MazeProgress = { SelectedMainRewardId = SelectedMainRewardId } };

        AddQuest("Quest goes on", "ui/menu/reward_7_day", Gems, QuestState.Doing);
        AddQuest("Quest is done", "ui/menu/reward_7_day", Chest, QuestState.Done);
        AddQuest("Claimed", "ui/menu/reward_new_year", Runes, QuestState.Claimed);
        Add<ModuleItemRewardMazeLove>(Events, "Closed card", "ui/menu/reward_maze");
        var card = Add<ModuleItemRewardMazeLove>(Events, "Opens", "ui/menu/reward_maze");
        card.After(Wait.Seconds(1), () => card.TurnOver(Gems));
        AddMainReward("Great reward", 1, round: 1);
        AddMainReward("Wished for", SelectedMainRewardId, round: 1);
        AddMainReward("Of a later maze", 3, round: 3);
        Add<ModuleItemTrading>(Events, "Changes hands", "ui/menu/trading").SetIcon(IconHelper.GetIcon(ResourceType.Equipment, 1005));

        AddShining("Shines", Gems);
        AddShining("By its rarity", new Resource(ResourceType.Costume, 101, 1));
        AddItem("Worn", new EquipmentPiece { Id = 1004 }).ShowState("equipped".Localize());
        AddItem("To be sold", Runes).ToggleForSale(true);
        AddItem("On offer", new EquipmentPiece { Id = 2003 }).SetOfferedForTrade(true);
        AddItem("Press: chosen", new EquipmentPiece { Id = 3005 }).ToggleSelection();
        AddFood(new Resource(ResourceType.EnhanceCrystal, 3, 99));

        RouteRewards.ShowRewardSequence([Gems, Runes, Chest, new Resource(ResourceType.Equipment, 1006, 1)], "×{0}");
        Gear.Show([new EquipmentPiece { Id = 1003, Level = 4 }, new EquipmentPiece { Id = 4005 }, new EquipmentPiece { Id = 6002 }]);
    }

    private static void SelectItem(TradeItemCell item) => item.ToggleSelection();

    private void AddQuest(string caption, string template, Resource reward, QuestState state)
    {
        var cell = Add<ModuleItemRewardQuest>(Events, caption, template);
        cell.Show(reward, questId: 1);
        cell.ShowState(state);
    }

    /// <summary>
    /// The equipment id follows from the reward id: 1 gives 1015, 2 gives 1025 and 3 gives 1035.
    /// </summary>
    private void AddMainReward(string caption, int id, int round) =>
        Add<MazeMainRewardCell>(Events, caption, "ui/menu/reward_wish").Show(id, new Resource(ResourceType.Equipment, 1005 + id * 10, 1), round);

    private void AddShining(string caption, Resource reward)
    {
        var cell = Add<ModuleItemRewardWithEffect>(Items, caption, "ui/menu/reward_shining");
        cell.InitData(reward, "×{0}", isClaimed: false);
        cell.ShowGlowAndAmount();
    }

    /// <summary>
    /// Loads the entry into the InventoryCell on the same object, then returns the TradeItemCell so
    /// that callers can set a state on an item already loaded.
    /// </summary>
    private TradeItemCell AddItem(string caption, IInventoryEntry entry)
    {
        var item = Add<TradeItemCell>(Items, caption, "ui/menu/item_for_sale");
        item.Object.Get<InventoryCell>()!.LoadItem(entry);
        return item;
    }

    /// <summary>Cell that adds XP with each click, repeatedly while it is held.</summary>
    private void AddFood(IInventoryEntry food)
    {
        var cell = Add<InventoryCell>(Items, "Hold: feeds", "ui/ui_item/ItemInventory");
        // The click handler captures the total, so it grows from call to call: with a gain of 50,
        // the caption reads "+50 exp", then "+100 exp". The lookup relies on the caption being a
        // child of the cell's grandparent.
        var (caption, totalExp) = (cell.Transform.Parent!.Parent!.Object.Child("caption")!.Get<Text>()!, 0);
        cell.LoadItem(food);
        cell.SetOnClick(_ => caption.Content = $"+{totalExp += RewardHelper.GetEnhanceExpGain(food)} exp", repeatsWhileHeld: true);
    }
}
