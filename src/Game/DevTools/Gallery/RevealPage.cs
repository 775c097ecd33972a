/*
 * Feeds fixed sample data to the popup manager, with one public method per popup case. The reward
 * methods build their equipment and resource lists on the spot and hand them over in a single
 * call, with null where a case has no equipment or no resources. Money and Thing shorten the
 * building of resources, and the Gold sample is shared by several cases.
 */
namespace Eightfold;

/// <summary>Gallery page that opens popups for received rewards, level-ups and unlocked features.</summary>
public sealed class RevealPage : SceneComponent
{
    private static readonly Resource Gold = Money(MoneyType.Gold, 12_500);

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    public void One() => Popups.ShowRewardPopup(null, [Gold]);

    public void OneRare() => Popups.ShowRewardPopup([new PlayerEquipment { Id = 1006 }], null);

    public void Few() => Popups.ShowRewardPopup([new PlayerEquipment { Id = 1003 }], [Gold, Money(MoneyType.Gem, 120)]);

    public void Many() => Popups.ShowRewardPopup(
        [new PlayerEquipment { Id = 1001 }, new PlayerEquipment { Id = 2005 }, new PlayerEquipment { Id = 3004 }],
        [
            Gold, Money(MoneyType.Gem, 120), Money(MoneyType.KeyPremium, 2), Thing(TypeResources.Rune, 3001, 4), Thing(TypeResources.EnhanceCrystal, 2, 20),
            Thing(TypeResources.ChestItem, 6, 1)
        ]);

    public void Chest() => Popups.ShowRewardPopup(
        [new PlayerEquipment { Id = 1006 }], [Gold, Money(MoneyType.Gem, 120), Thing(TypeResources.Rune, 3001, 4), Thing(TypeResources.EnhanceCrystal, 2, 20)],
        wrapping: IconHelper.GetSpriteResource(TypeResources.ChestItem, 6));

    /// <summary>
    /// i % 6 moves the last digit from 1 to 6 and i % 7 the thousands from 1 to 7, so i = 8 gives
    /// 2003. The pair repeats after 42 steps, so the 40 ids all differ.
    /// </summary>
    public void VeryMany() => Popups.ShowRewardPopup([.. Enumerable.Range(0, 40).Select(i => new PlayerEquipment { Id = 1001 + i % 6 + i % 7 * 1000 })], null);

    public void Toast() => Popups.OpenToastRewards([Gold, Money(MoneyType.Gem, 120), Thing(TypeResources.Rune, 3001, 4)], 2);

    public void LevelUp() => Popups.OpenLevelUpHero(0, 7, 8);

    public void Feature() => Popups.OpenModuleUnlockFeature(FeatureType.ARENA);

    public void Skill() => Popups.OpenModuleUnlockSkill(heroId: 0, skillId: 1);

    /// <summary>
    /// The currency becomes the id of the resource, so gold and gems share a type and differ by id.
    /// </summary>
    private static Resource Money(MoneyType type, long value) => Thing(TypeResources.Money, (int)type, value);

    private static Resource Thing(TypeResources type, int id, long value) => new(type, id, value);
}
