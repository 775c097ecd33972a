/*
 * Calls the popup manager with hard-coded samples, so that each popup can be seen without playing
 * for it. The reward methods differ in what they pass: a null list, a few pieces, a mixed list or
 * forty pieces, and one adds the icon of a chest. The popups for level-ups, features and skills
 * take plain ids, levels or enum values instead.
 */
namespace Eightfold;

/// <summary>Gallery page that opens popups for received rewards, level-ups and unlocked features. Its buttons call the public methods.</summary>
public sealed class RewardPopupPage : SceneComponent
{
    private static readonly Resource Gold = CreateMoney(MoneyType.Gold, 12_500);

    /// <summary>
    /// Read at each use and not stored, so a click reaches whatever Instance returns at that
    /// moment.
    /// </summary>
    private static PopupManager Popups => PopupManager.Instance;

    public void ShowOneReward() => Popups.ShowRewardPopup(null, [Gold]);

    public void ShowRareReward() => Popups.ShowRewardPopup([new EquipmentPiece { Id = 1006 }], null);

    public void ShowFewRewards() => Popups.ShowRewardPopup([new EquipmentPiece { Id = 1003 }], [Gold, CreateMoney(MoneyType.Gem, 120)]);

    public void ShowManyRewards() => Popups.ShowRewardPopup(
        [new EquipmentPiece { Id = 1001 }, new EquipmentPiece { Id = 2005 }, new EquipmentPiece { Id = 3004 }],
        [
            Gold, CreateMoney(MoneyType.Gem, 120), CreateMoney(MoneyType.KeyPremium, 2), CreateResource(ResourceType.Rune, 3001, 4),
                CreateResource(ResourceType.EnhanceCrystal, 2, 20),
            CreateResource(ResourceType.ChestItem, 6, 1)
        ]);

    public void ShowChestRewards() => Popups.ShowRewardPopup(
        [new EquipmentPiece { Id = 1006 }],
            [Gold, CreateMoney(MoneyType.Gem, 120), CreateResource(ResourceType.Rune, 3001, 4), CreateResource(ResourceType.EnhanceCrystal, 2, 20)],
        container: IconHelper.GetIcon(ResourceType.ChestItem, 6));

    /// <summary>
    /// The ids combine six endings with seven thousands: i = 6 gives 7001 and i = 7 gives 1002. As
    /// 6 and 7 have no common factor, no id comes twice within 40 pieces.
    /// </summary>
    public void ShowFortyRewards() =>
        Popups.ShowRewardPopup([.. Enumerable.Range(0, 40).Select(i => new EquipmentPiece { Id = 1001 + i % 6 + i % 7 * 1000 })], null);

    public void ShowToast() => Popups.OpenToastRewards([Gold, CreateMoney(MoneyType.Gem, 120), CreateResource(ResourceType.Rune, 3001, 4)], 2);

    public void ShowLevelUp() => Popups.OpenHeroLevelUp(0, 7, 8);

    public void ShowUnlockedFeature() => Popups.OpenNewFeature(FeatureType.ARENA);

    public void ShowUnlockedSkill() => Popups.OpenNewSkill(heroId: 0, skillId: 1);

    private static Resource CreateMoney(MoneyType type, long value) => CreateResource(ResourceType.Money, (int)type, value);

    private static Resource CreateResource(ResourceType type, int id, long value) => new(type, id, value);
}
