namespace Eightfold;

/// <summary>Opens popups with details of rewards and of items in the bag.</summary>
public static class RewardDetails
{
    private const int MaxChestNames = 3;

    /// <summary>Shows the details of a reward over the current panel.</summary>
    public static void ShowDetailOfCell(ModuleItemReward cell) => ShowDetail(cell.Entry);

    /// <summary>Returns text about where to get an item: the stage that gives most of it, and the chests that can contain it.</summary>
    internal static string DescribeSources(Resource item)
    {
        var stage = RewardSources.BestStageFor(DataAccountPlayer.Account, item, DataAccountPlayer.Rules);
        var chests = RewardSources.ChestsWith(item, DataAccountPlayer.Rules)
            .FindAll(static chest => !LiveEvents.All.Values.Any(liveEvent => IsHiddenBy(liveEvent, chest) && liveEvent.ActiveContext is null));
        return (stage is { } best ? Line("most_won_in", QuestAchievementHelper.StageName(best)) : "")
            + (chests.Count > 0 ? Line("can_be_in", string.Join(", ", chests.Take(MaxChestNames).Select(chest => chest.Name))) : "");

        // The chests of an event can only be found while it is running.
        static bool IsHiddenBy(LiveEvent liveEvent, ItemRecord chest) =>
            liveEvent.BoxDropTable is { } drops && DataAccountPlayer.Rules.Get(drops).Collections.Any(run => run.Content.ChestId == chest.Id);

        static string Line(string key, string place) => $"\n<color={TextColors.Good}>{UtilityGame.Format(key.Localize(), place)}</color>";
    }

    /// <summary>
    /// Opens the popup that converts an item of the bag into others: fragments, chests, and items that let the player
    /// choose a reward. Returns false for any other item.
    /// </summary>
    public static bool TryOpenConversion(IInventoryEntry entry)
    {
        switch (entry.GetResourceType())
        {
            case ResourceType.EquipmentFragment or ResourceType.RandomFragment or ResourceType.CostumeFragment:
                MainMenuCanvas.Open<ModuleUICombineFragment>(PanelType.FragmentCombinePopup)?.InitData((Resource)entry);
                return true;
            case ResourceType.ChestItem:
                MainMenuCanvas.Open<ChestPopup>(PanelType.ChestOpenPopup)?.InitData((Resource)entry);
                return true;
            case ResourceType.ItemSelect:
                MainMenuCanvas.Open<ModuleUIConsumableItemSelect>(PanelType.ItemRewardChoice)?.InitData(entry.GetId());
                return true;
            default:
                return false;
        }
    }

    /// <summary>Shows the details of an item over the current panel.</summary>
    /// <param name="isOwn">Whether the item is in the player's bag, so that buttons for it are shown.</param>
    /// <param name="wearer">Hero of another player who wears the item; null if the item doesn't belong to another player.</param>
    public static void ShowDetail(IInventoryEntry entry, bool isOwn = false, PlayerHero? wearer = null)
    {
        switch (entry.GetResourceType())
        {
            case ResourceType.Pet:
                MainMenuCanvas.Open<ModulePanelDetailPet>(PanelType.PetDetailPanel)?.Show(
                    entry as Pet ?? new Pet { PetId = entry.GetId(), Level = 1, PassiveSkillId = -1 }, wearer, isOwn);
                break;
            case ResourceType.EventExpeditionMap:
                break;
            case ResourceType.Rune or ResourceType.EnhanceCrystal when isOwn:
            case ResourceType.Equipment or ResourceType.Costume or ResourceType.Hero:
                var isUnowned = entry is Resource { Type: ResourceType.Equipment };
                MainMenuCanvas.Open<ModulePanelDetailItem>(
                    isUnowned ? PanelType.UnownedItemDetail : PanelType.ItemDetailPanel)?.Show(entry, wearer);
                break;
            case ResourceType.ItemSelect:
                var choice = ItemRecords.Find(ResourceType.ItemSelect, entry.GetId())!;
                MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.InitData(
                    choice.Name, UtilityGame.Format(TextKeys.CHOOSE_REWARDS_FORMAT.Localize(), choice.MaxChoices), choice.Rewards);
                break;
            default:
                MainMenuCanvas.Open<ModuleUIResourceDetail>(PanelType.ResourceDetail)?.Show((Resource)entry);
                break;
        }
    }
}
