/*
 * Checks that the look of a hero follows from the record loaded into him and from his player's VIP
 * data. Tests that need a hero get one from HeroBattle.Begin, change the data, step the world and
 * then search the scene for effects, parts and sounds. The world is created with the test
 * instance, before a hero enters it, and Dispose ends it after the case.
 */
namespace Eightfold.Tests;

public sealed class HeroLookTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The data is reloaded after each change, so previous effects and sounds have to disappear.</summary>
    [Fact]
    public void AHeroShowsWhatHeWears()
    {
        var hero = HeroBattle.Begin("####").Hero;
        var own = hero.SkeletonAnimation.Data;
        var record = new PlayerHero(0) { Skin = 100 };
        record.ReplaceEquip((int)EquipmentType.Weapon, new PlayerEquipment { Id = 1006, Level = 20 });
        // Repeated loads of one record must not pile up effects: the count below has to be 1, not
        // 3.
        for (var i = 0; i < 3; i++) hero.LoadDataHero(record);
        _world.Step();
        Assert.Equal(GameLoaders.HeroCostumeElementData.Get<HeroCostumeElementData>(100)!.MainColor, hero.SkeletonAnimation.Glow);
        Assert.Equal(1, CountSkinEffects());
        Assert.NotSame(World.Assets.Get<SoundClip>("hero/swing"), GetSwingSound());

        hero.LoadDataHero(new PlayerHero(0));
        _world.Step();
        // The plain record has to undo the costume completely: the first skeleton is back, the
        // glow is null and no active effect remains.
        Assert.Equal((own, null, 0), (hero.SkeletonAnimation.Data, hero.SkeletonAnimation.Glow, CountSkinEffects()));
        Assert.Same(World.Assets.Get<SoundClip>("hero/swing"), GetSwingSound());
        Assert.Empty(_world.Complaints);

        SoundClip? GetSwingSound() => hero.SoundController!.Sounds["swing"].ChooseClip();

        int CountSkinEffects()
        {
            var found = new List<SkinEffect>();
            hero.Object.GetAllInChildren(found, includeInactive: false);
            return found.Count;
        }
    }

    /// <summary>
    /// GetSkin is asked without a world object. With neither costume nor weapon it returns null,
    /// and costume 100 hides weapon 1006.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, null)]
    [InlineData(0, 0, 1005, "weapons/fang")]
    [InlineData(0, 100, 1006, "costumes/vuru_mended")]
    [InlineData(6, 0, 1005, "weapons/claws")]
    public void ACostumeHidesTheWeaponInHand(int hero, int costume, int weapon, string? skin)
    {
        var record = new PlayerHero(hero) { Skin = costume };
        // Weapon 0 in the test data stands for an empty hand, so nothing is equipped.
        if (weapon > 0) record.ReplaceEquip((int)EquipmentType.Weapon, new PlayerEquipment { Id = weapon, Level = 1 });
        Assert.Equal(skin, HeroAppearance.GetSkin(record));
    }

    /// <summary>The crown for purchases takes priority over the one for ads. Players can hide both.</summary>
    [Theory]
    [InlineData(0, true, 0, true, null)]
    [InlineData(4, true, 9, true, "vip/crown_1")]
    [InlineData(5, true, 9, true, "vip/crown_2")]
    [InlineData(5, false, 9, true, "vipIAA/crown_2")]
    [InlineData(5, false, 9, false, null)]
    public void AHeroWearsTheCrownOfHisPlayer(int vip, bool isShown, int adverts, bool isOtherShown, string? crown)
    {
        // Level 10 is set before the hero appears. The later values reach him through the signal,
        // which is posted after they have been written.
        var owner = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { VipLevel = 10, IsShowVip = true };
        var hero = HeroBattle.Begin("####").Hero;
        _world.Step();
        (owner.VipLevel, owner.IsShowVip, owner.VipIaaLevel, owner.IsShowVipIaa) = (vip, isShown, adverts, isOtherShown);
        VipSignals.VipChangeShowStatusSuccess.Post();
        _world.Step();
        var parts = new List<PartFollower>();
        hero.Object.GetAllInChildren(parts, includeInactive: false);
        // For a null crown, the whole expression on the left is null, which matches the default of
        // an empty search. Two crowns at once would make SingleOrDefault throw.
        Assert.Equal(crown?.Split('/')[1], parts.ConvertAll(part => part.Object.Name).SingleOrDefault(name => name.StartsWith("crown")));
    }

    [Fact]
    public void ACostumeBringsItsOwnEffects()
    {
        // Hero 0 in costume 100 shows no leaves while he stands, and one active leaf effect six
        // frames after the dash key goes down.
        var hero = HeroBattle.Begin("####").Hero;
        hero.LoadDataHero(new PlayerHero(0) { Skin = 100 });
        hero.UpdateInfo();
        _world.StepUntil(() => hero.State.IsControlled);
        Assert.Equal(0, CountLeafEffects());
        _world.Input.Hold(Key.X);
        _world.Step(6);
        Assert.Equal(1, CountLeafEffects());

        static int CountLeafEffects()
        {
            var found = new List<Effect>();
            World.Scenes.FindAll(found);
            return found.Count(effect => effect.Object.Name.StartsWith("GoldLeaf") && effect.Object.IsActive);
        }
    }
}
