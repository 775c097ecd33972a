namespace Eightfold;

/// <summary>Gallery page that opens popups for using, buying and inspecting items. Its buttons call the public methods.</summary>
public sealed class PopupPage : SceneComponent
{
    private static readonly List<Resource> Rewards =
        [new(ResourceType.Money, (int)MoneyType.Gold, 12_500), new(ResourceType.Money, (int)MoneyType.Gem, 120), new(ResourceType.ChestItem, 4, 1)];

    public void Combine() => RewardDetails.TryOpenConversion(new Resource(ResourceType.EquipmentFragment, 1004, 260));

    /// <summary>Called by the button: tries to combine fewer fragments than required.</summary>
    public void CombineTooFew() => RewardDetails.TryOpenConversion(new Resource(ResourceType.RandomFragment, 2, 3));

    public void OpenChests() => RewardDetails.TryOpenConversion(new Resource(ResourceType.ChestItem, 5, 25));

    /// <summary>Called by the button: opens chests and shows their contents.</summary>
    public void ShowOpenedChests()
    {
        OpenChests();
        var prizes = new FullReward { Equipment = [new EquipmentPiece { Id = 1006 }, new EquipmentPiece { Id = 2004 }, new EquipmentPiece { Id = 3005 }] };
        prizes.Resources.AddRange([.. Rewards, new(ResourceType.EnhanceCrystal, 5, 10), new(ResourceType.Rune, 3003, 1), new(ResourceType.Rune, 1005, 1)]);
        ((ChestPopup)MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!).TryShowRewards(prizes);
    }

    /// <summary>Called by the button: lets the player choose one of several items.</summary>
    public void Choose() => RewardDetails.TryOpenConversion(new Resource(ResourceType.ItemSelect, 2, 1));

    /// <summary>Called by the button: shows the chances of a chest's items.</summary>
    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(ItemRecords.Find(ResourceType.ChestItem, 4)!.LootTableId);

    public void Claim() => MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.Show(canClaim: true, Rewards, "you_receive");

    /// <summary>Called by the button: offers arena tickets for gems.</summary>
    public void ShowTicketOffer() => MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.Show(
        TextKeys.PVP_TICKET, canBuy: true, new Money(MoneyType.Gem, 50), Rewards, onWatchAd: null, onBuy: null, watchedAds: 1, maxAds: 3);

    /// <summary>Called by the button: shows the rewards of a season by rank.</summary>
    public void ShowSeasonRewards() => MainMenuCanvas.Open<ModuleUISeasonReward>(PanelType.SeasonRewardPopup)?.InitData(
        SeasonRankRange.Read(Sheet.Read(World.Assets.ReadText("conf/survival/config/reward.csv")!, "reward.csv")));

    /// <summary>Opens the popup beside the button in the lower right corner.</summary>
    public void ShowBesideButton() => MainMenuCanvas.Open<ModuleUIRewardDetail>(PanelType.ChestRewardsTooltip)?.InitData(Rewards,
        (UiTransform)Object.Child("body/beside")!.Transform, opensDownwards: false);

    /// <summary>Called by the button: shows an item that the player doesn't own yet.</summary>
    public void ShowUnownedItem() => RewardDetails.ShowDetail(new Resource(ResourceType.Equipment, 1005, 1));

    /// <summary>Opens the profile of a player whose hero wears the best gear.</summary>
    public void ShowOtherPlayer()
    {
        var hero = new PlayerHero(0) { Level = 40 };
        foreach (var item in AssetPaths.Equipment.Get()!.All.Where(item => item.Rarity == RarityType.Ultimate && item.CanBeWornBy(hero.HeroId, item.Slot)))
            hero.SetEquipment((int)item.Slot, new EquipmentPiece
            {
                UId = item.Id, Id = item.Id, Level = 12, MainStatValue = AssetPaths.MainStatRanges.Get()!.Find((int)item.Slot, item.Rarity)!.ValueRange.Max,
                Sockets = [3001, Runes.EmptySocket],
            });
        ModuleUIPreviewUserInfo.Open([hero], "Somebody");
    }

    public void ShowRune() => RewardDetails.ShowDetail(new Resource(ResourceType.Rune, 3003, 2), isOwn: true);

    public void ShowPet() => RewardDetails.ShowDetail(new Pet { PetId = 4, Level = 21, PassiveSkillId = 9 }, isOwn: true);

    public void ShowHelp() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show(string.Join("\n\n",
        Enumerable.Range(1, 10).Select(tip => $"tip_{tip}".Localize())));
}
