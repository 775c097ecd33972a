/*
 * Checks that a hero's skeleton, glow, effects, sounds and crown follow from the costume, the
 * weapon and the player's VIP data. A typical test creates a hero with HeroBattle.Start, changes
 * the data through LoadHero or a signal, steps the world so that the change takes effect, and then
 * inspects the objects below the hero. xUnit creates a new instance of the class per test case, so
 * each case has its own world, which Dispose ends. CostumeHidesWeapon asks HeroAppearance directly
 * and needs no hero.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class HeroAppearanceTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The data is reloaded after each change, so previous effects and sounds have to disappear.</summary>
    [Fact]
    public void HeroShowsCurrentCostumeAndWeapon()
    {
        var hero = HeroBattle.Start("####").Hero;
        var defaultSkeleton = hero.SkeletonAnimation.Data;
        var playerHero = new PlayerHero(0) { CostumeId = 100 };
        playerHero.SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { Id = 1006, Level = 20 });
        // If a reload kept the effect of the one before, three loads would leave three effects
        // instead of the one expected below.
        for (var i = 0; i < 3; i++) hero.LoadHero(playerHero);
        _world.Step();
        Assert.Equal(GameAssetPaths.CostumeAppearance.Get<CostumeAppearance>(100)!.MainColor, hero.SkeletonAnimation.Glow);
        Assert.Equal(1, CountSkinEffects());
        Assert.NotSame(World.Assets.Get<SoundClip>("hero/swing"), GetSwingSound());

        // Without costume and weapon, the hero has to get back the skeleton he started with, which
        // is why it was stored before the first change.
        hero.LoadHero(new PlayerHero(0));
        _world.Step();
        Assert.Equal((defaultSkeleton, null, 0), (hero.SkeletonAnimation.Data, hero.SkeletonAnimation.Glow, CountSkinEffects()));
        Assert.Same(World.Assets.Get<SoundClip>("hero/swing"), GetSwingSound());
        Assert.Empty(_world.LoggedProblems);

        SoundClip? GetSwingSound() => hero.SoundController!.Sounds["swing"].ChooseClip();

        int CountSkinEffects()
        {
            var effects = new List<WeaponEffect>();
            hero.Object.GetAllInChildren(effects, includeInactive: false);
            return effects.Count;
        }
    }

    /// <summary>Some heroes fight with an orb, which has no length, or with their fists.</summary>
    [Theory]
    [InlineData(0, "weapon")]
    [InlineData(4, "weapon")]
    [InlineData(6, "handFront")]
    [InlineData(7, "weapon")]
    public void AuraSurroundsWeapon(int heroId, string part)
    {
        var hero = HeroBattle.Start("####").Hero;
        var playerHero = new PlayerHero(heroId);
        // The weapon ID goes up by 10 per hero: hero 0 gets 1006, hero 6 gets 1066.
        playerHero.SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { Id = 1006 + 10 * heroId, Level = 20 });
        hero.LoadHero(playerHero);
        _world.Step();
        var (aura, weapon) = (hero.Object.GetInChildren<WeaponEffect>()!, hero.SkeletonAnimation.Part(part)!);
        var center = aura.Transform.TransformPoint(new Vector3(aura.DesignLength / 2, 0, 0)).AsVector2();
        Assert.Equal(0, Vector2.Distance((weapon.Position + weapon.Tip) / 2, center), 0.01f);
        // An aura shrunk to nothing could still have its middle in the right place, so its size is
        // checked separately.
        Assert.True(aura.Transform.LocalScale.X > 0.3f);
    }

    /// <summary>
    /// A costume's skin wins over the weapon's. The same weapon ID gives different skins to
    /// different heroes: 1005 is a fang for hero 0 and claws for hero 6.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, null)]
    [InlineData(0, 0, 1005, "weapons/fang")]
    [InlineData(0, 100, 1006, "costumes/vuru_mended")]
    [InlineData(6, 0, 1005, "weapons/claws")]
    public void CostumeHidesWeapon(int hero, int costume, int weapon, string? skin)
    {
        var playerHero = new PlayerHero(hero) { CostumeId = costume };
        if (weapon > 0) playerHero.SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { Id = weapon, Level = 1 });
        Assert.Equal(skin, HeroAppearance.GetSkinName(playerHero));
    }

    /// <summary>The crown for purchases takes priority over the one for ads. Players can hide both.</summary>
    [Theory]
    [InlineData(0, true, 0, true, null)]
    [InlineData(4, true, 9, true, "vip/crown_1")]
    [InlineData(5, true, 9, true, "vip/crown_2")]
    [InlineData(5, false, 9, true, "vipIAA/crown_2")]
    [InlineData(5, false, 9, false, null)]
    public void HeroWearsCrownOfPlayersVipLevel(int vipLevel, bool isVipCrownShown, int adVipLevel, bool isAdCrownShown, string? crown)
    {
        // The battle starts with level 10 shown, so each case below is a change from that state
        // and not a first setup.
        var playerInfo = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { VipLevel = 10, IsVipVisible = true };
        var hero = HeroBattle.Start("####").Hero;
        _world.Step();
        playerInfo.VipLevel = vipLevel;
        playerInfo.IsVipVisible = isVipCrownShown;
        playerInfo.VipIaaLevel = adVipLevel;
        playerInfo.IsVipIaaVisible = isAdCrownShown;
        VipSignals.PurchaseVipVisibilityChanged.Post();
        _world.Step();
        var parts = new List<PartFollower>();
        hero.Object.GetAllInChildren(parts, includeInactive: false);
        // The expected name is the part after the slash, or null for no crown. SingleOrDefault
        // throws if two crowns are found, so a crown left over from before the signal fails the
        // test.
        Assert.Equal(crown?.Split('/')[1], parts.ConvertAll(part => part.Object.Name).SingleOrDefault(name => name.StartsWith("crown")));
    }

    /// <summary>Otherwise, it would hang in the air above a dead hero who fades out.</summary>
    [Fact]
    public void CrownFadesWithHero()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { VipLevel = 8, IsVipVisible = true };
        var hero = HeroBattle.Start("####").Hero;
        _world.Step();
        var glow = hero.Object.Child("animationContainer/crown_3/worn/glow")!.Get<SpriteRenderer>()!;
        var alpha = glow.Color.A;
        // Opacity 1 comes last: if the alpha were multiplied into its own previous value, it would
        // stay at 0 after the second round.
        foreach (var opacity in (float[])[0.5f, 0, 1])
        {
            hero.SkeletonAnimation.Alpha = opacity;
            _world.Step();
            Assert.Equal(alpha * opacity, glow.Color.A);
        }
    }

    [Fact]
    public void CostumeHasItsOwnDashEffect()
    {
        var hero = HeroBattle.Start("####").Hero;
        hero.LoadHero(new PlayerHero(0) { CostumeId = 100 });
        hero.RecalculateStats();
        // The dash key is held only once the hero is under control, and the count before it shows
        // that the leaves come from the dash.
        _world.StepUntil(() => hero.State.IsControlled);
        Assert.Equal(0, CountLeafEffects());
        _world.Input.Hold(Key.X);
        _world.Step(6);
        Assert.Equal(1, CountLeafEffects());

        static int CountLeafEffects()
        {
            var effects = new List<VisualEffect>();
            World.Scenes.FindAll(effects);
            return effects.Count(effect => effect.Object.Name.StartsWith("GoldLeaf") && effect.Object.IsActive);
        }
    }
}
