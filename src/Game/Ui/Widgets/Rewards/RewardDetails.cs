namespace Eightfold;

public static class RewardDetails
{
    /// <summary>More would hide what the thing is.</summary>
    private const int MostChests = 3;

    /// <summary>Shows what a reward is, over the current screen.</summary>
    public static void OnClickReward(ModuleItemReward moduleItemReward) => ShowDetail(moduleItemReward.ItemData);

    /// <summary>Follows the description of a thing: where the player wins most of it, and which chests can hold it.</summary>
    internal static string WhereWon(Resource thing)
    {
        var stage = RewardSources.BestStageFor(DataAccountPlayer.Own, thing, DataAccountPlayer.Rules);
        var chests = RewardSources.ChestsWith(thing, DataAccountPlayer.Rules)
            .FindAll(static chest => !LiveEvents.All.Values.Any(live => IsHiddenBy(live, chest) && live.Now is null));
        return (stage is { } best ? Line("most_won_in", QuestAchievementHelper.StageName(best)) : "")
            + (chests.Count > 0 ? Line("can_be_in", string.Join(", ", chests.Take(MostChests).Select(chest => chest.Name))) : "");

        // Outside of its season nobody finds it.
        static bool IsHiddenBy(LiveEvent live, ItemRecord chest) =>
            live.Drops is { } drops && DataAccountPlayer.Rules.Get(drops).Collections.Any(run => run.Content.Chest == chest.Id);

        static string Line(string key, string place) => $"\n<color={Ink.Good}>{UtilityGame.Format(key.Localize(), place)}</color>";
    }

    /// <summary>Opens what turns a thing of the bag into others: fragments, chests, gifts of choice. False for anything else.</summary>
    public static bool TryUse(ICellViewInventoryData entry)
    {
        switch (entry.GetTypeResource())
        {
            case TypeResources.EquipmentFragment or TypeResources.RandomFragment or TypeResources.CostumeFragment:
                MainMenuCanvas.Open<ModuleUICombineFragment>(MainMenuPanelType.FragmentCombinePopup)?.InitData((Resource)entry);
                return true;
            case TypeResources.ChestItem:
                MainMenuCanvas.Open<ModuleUIHalloweenChestOpen>(MainMenuPanelType.HalloweenChestOpenPopup)?.InitData((Resource)entry);
                return true;
            case TypeResources.ItemSelect:
                MainMenuCanvas.Open<ModuleUIConsumableItemSelect>(MainMenuPanelType.ConsumableItemSelect)?.InitData(entry.GetId());
                return true;
            default:
                return false;
        }
    }

    /// <summary>Shows what a thing is, over the current screen.</summary>
    /// <param name="isOwn">It lies in the player's bag: he can do something with it there.</param>
    /// <param name="wearer">Another player's hero, if he has it.</param>
    public static void ShowDetail(ICellViewInventoryData entry, bool isOwn = false, PlayerHero? wearer = null)
    {
        switch (entry.GetTypeResource())
        {
            case TypeResources.Pet:
                MainMenuCanvas.Open<ModulePanelDetailPet>(MainMenuPanelType.PetDetailPanel)?.Show(
                    entry as Pet ?? new Pet { PetId = entry.GetId(), Level = 1, PassiveSkillId = -1 }, wearer, isOwn);
                break;
            case TypeResources.EventExpeditionMap:
                break;
            case TypeResources.Rune or TypeResources.EnhanceCrystal when isOwn:
            case TypeResources.Equipment or TypeResources.Costume or TypeResources.Hero:
                var isPromised = entry is Resource { Type: TypeResources.Equipment };
                MainMenuCanvas.Open<ModulePanelDetailItem>(
                    isPromised ? MainMenuPanelType.ItemRangeDetailPanel : MainMenuPanelType.ItemDetailPanel)?.Show(entry, wearer);
                break;
            case TypeResources.ItemSelect:
                var choice = ItemRecords.Find(TypeResources.ItemSelect, entry.GetId())!;
                MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.InitData(
                    choice.Name, UtilityGame.Format(Keys.CHOOSE_SOME_IN_REWARDS.Localize(), choice.MaxChoices), choice.Rewards);
                break;
            default:
                MainMenuCanvas.Open<ModuleUIResourceDetail>(MainMenuPanelType.ResourceDetail)?.Show((Resource)entry);
                break;
        }
    }
}
