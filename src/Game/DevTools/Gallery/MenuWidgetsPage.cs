/*
 * Fills a gallery page with sample cells for the bag, rewards and choices, each in a fixed state.
 * OnFirstFrame does all the building: helpers create a cell under a caption and load its sample
 * data, and some callers then adjust the returned cell. Two widgets keep going afterwards: the
 * countdown restarts itself whenever it ends, and one bag cell empties and refills when pressed.
 */
namespace Eightfold;

/// <summary>Gallery page with the widgets of the game's menus, in every state.</summary>
public sealed class MenuWidgetsPage : WidgetStatesPage
{
    /// <summary>
    /// Put into the player's list of new runes and also used for the "New" bag cell, so both places
    /// must keep the same id.
    /// </summary>
    private const int NewRuneId = 3003;

    [FromTemplate] private Transform Bag { get; set; } = null!;
    [FromTemplate] private Transform Rewards { get; set; } = null!;
    [FromTemplate] private Transform Choices { get; set; } = null!;
    [FromTemplate] private TimedTab ShortTab { get; set; } = null!;
    [FromTemplate] private TimedTab LongTab { get; set; } = null!;
    [FromTemplate] private CountSelector Count { get; set; } = null!;
    [FromTemplate] private CountdownText Countdown { get; set; } = null!;
    [FromTemplate] private TextBlink Blinking { get; set; } = null!;

    /// <summary>Called by the button.</summary>
    public void Blink() => Blinking.InitData($"Attack +{RandNumber.Random(5, 30)}");

    protected override void OnFirstFrame()
    {
        // Comes before the bag is filled, so that the rune is already listed as new when its cell
        // loads. This changes the shared PlayerLocalData instance, not a copy belonging to the
        // page.
        PlayerLocalData.Instance.NewRunes.Add(NewRuneId);
        AddBagItem("Awakened gear", new EquipmentPiece { Id = 1005, Level = 12, AwakeningStars = 6 });
        AddBagItem("Locked gear", new EquipmentPiece { Id = 4004, LockState = 1 });
        AddBagItem("New", new Resource(ResourceType.Rune, NewRuneId, 3));
        AddBagItem("Selected costume", new Resource(ResourceType.Costume, 101, 1)).IsSelected = true;
        AddBagItem("Not for here", new Resource(ResourceType.EnhanceCrystal, 3, 250)).SetLocked(true);
        // The amounts decide what this cell and the next one demonstrate: 12 fragments are meant
        // to fall short and 40 to suffice, so keep the captions true when changing them.
        AddBagItem("Too few", new Resource(ResourceType.EquipmentFragment, 1004, 12));
        AddBagItem("Enough", new Resource(ResourceType.EquipmentFragment, 1002, 40));
        AddBagItem("Pet", new Pet { PetId = 0, Level = 7 });
        // The entry is read at the moment of the press, before the routine empties the cell, and
        // is passed along so that the same item can come back. The routine runs on the cell, not
        // on the page.
        AddBagItem("Press: gone", new Resource(ResourceType.ChestItem, 5, 2)).SetOnClick(cell => cell.Start(HideAndShow(cell, cell.Entry!)));

        AddReward("Reward", new Resource(ResourceType.Money, (int)MoneyType.Gem, 120), isClaimed: false);
        AddReward("Claimed", new Resource(ResourceType.Money, (int)MoneyType.Gold, 5000), isClaimed: true);
        AddPassReward("Behind a lock", new Resource(ResourceType.Equipment, 2004, 1), isLock: true, isClaimed: false);
        AddPassReward("To be claimed", new Resource(ResourceType.ChestItem, 5, 1), isLock: false, isClaimed: false);
        AddPassReward("Claimed", new Resource(ResourceType.Rune, 2001, 2), isLock: false, isClaimed: true);
        Add<ModuleItemSlotEquipment>(Rewards, "Empty place", "ui/menu/equipment_slot").ShowEmpty(heroId: 0, isPreview: true);
        Add<ModuleItemSlotEquipment>(Rewards, "Worn", "ui/menu/equipment_slot").ShowItem(new EquipmentPiece { Id = 1006, Level = 20 });
        Add<HeroSlot>(Rewards, "Nobody yet", "ui/menu/choose_hero").Init(-1);
        Add<HeroSlot>(Rewards, "A hero", "ui/menu/choose_hero").Init(1);

        AddPrice("Price", new Money(MoneyType.Gem, 120));
        AddPrice("For nothing", new Money(MoneyType.Gold, 0));
        Add<ModeButton>(Choices, "Closed mode", "ui/menu/choose_mode", "Arena").Init(false);
        // ToArray creates both buttons right here, once. A lazy sequence would add new buttons
        // each time it was enumerated, and the loop below needs indices. That loop passes map
        // numbers counted from 1, so maps[1] is map 2.
        var maps = Enumerable.Range(1, 2).Select(map => Add<MapButton>(Choices, $"Map {map}", "ui/menu/choose_map")).ToArray();
        for (var map = 0; map < maps.Length; map++) maps[map].Init(map + 1);
        maps[1].Select();
        Add<EquipmentTypeButton>(Choices, "Kind of gear", "ui/menu/choose_gear");
        Add<DropDownList>(Choices, "Entries slide out", "ui/gallery/slide_list");

        // The tabs take a point in time, hence the current time plus an offset, while the
        // countdown below takes just a duration.
        ShortTab.InitTime(GameManager.GetCurrentTime() + 20);
        LongTab.InitTime(GameManager.GetCurrentTime() + 200_000);
        Count.Init(10);
        // Set before the first Init, so that the handler is in place whenever the countdown ends.
        // Each end starts another 15.
        Countdown.OnEnded = () => Countdown.Init(15);
        Countdown.Init(15);
    }

    private InventoryCell AddBagItem(string caption, IInventoryEntry entry)
    {
        var cell = Add<InventoryCell>(Bag, caption, "ui/ui_item/ItemInventory");
        // Set before LoadItem, so that the mark for new items is already enabled when the entry is
        // loaded.
        cell.MarksNewItems = true;
        cell.LoadItem(entry);
        return cell;
    }

    private void AddReward(string caption, Resource reward, bool isClaimed) =>
        Add<ModuleItemReward>(Rewards, caption, "ui/menu/reward").InitData(reward, "×{0}", isClaimed);

    /// <summary>
    /// Loads the reward first and then sets the lock and claim state, which the three callers vary
    /// while the reward is never a free one.
    /// </summary>
    private void AddPassReward(string caption, Resource reward, bool isLock, bool isClaimed)
    {
        var cell = Add<PassRewardCell>(Rewards, caption, "ui/menu/reward_pass");
        cell.Show(reward, isFreeReward: false);
        cell.SetState(isLock, isClaimed);
    }

    private void AddPrice(string caption, Money price) => Add<ModuleItemMoney>(Choices, caption, "ui/menu/price_button").SetMoney(price);

    /// <summary>
    /// Empties the cell with an effect, waits a second, then loads the entry again before playing
    /// the appear effect, which needs an item to show.
    /// </summary>
    private static IEnumerator<Wait> HideAndShow(InventoryCell cell, IInventoryEntry entry)
    {
        cell.ShowEmpty(playsEffect: true);
        yield return Wait.Seconds(1);
        cell.LoadItem(entry);
        cell.ShowItemAppearEffect();
    }
}
