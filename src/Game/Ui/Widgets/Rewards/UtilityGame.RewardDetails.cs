namespace Eightfold;

public static partial class UtilityGame
{
    /// <summary>Shows what a reward is, over the current screen.</summary>
    public static void OnClickReward(ModuleItemReward moduleItemReward) => ShowDetail(moduleItemReward.ItemData);

    /// <summary>Follows the description of a thing: where the player wins most of it. Empty for what no stage pays.</summary>
    internal static string WhereWon(Resource thing) => StageYield.BestOf(DataAccountPlayer.Own, thing, DataAccountPlayer.Rules) is { } stage
        ? $"\n<color={Ink.Good}>{Format("most_won_in".Localize(), QuestAchievementHelper.StageName(stage))}</color>" : "";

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
                    entry as Pet ?? new Pet { PetId = entry.GetId(), Level = 1, PassiveSkillId = -1 }, isOwn: isOwn);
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
                    choice.Name, Format(Keys.CHOOSE_SOME_IN_REWARDS.Localize(), choice.MaxItemSelect), choice.Rewards);
                break;
            default:
                MainMenuCanvas.Open<ModuleUIResourceDetail>(MainMenuPanelType.ResourceDetail)?.Show((Resource)entry);
                break;
        }
    }
}
