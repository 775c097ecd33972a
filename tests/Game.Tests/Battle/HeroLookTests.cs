namespace Eightfold.Tests;

public sealed class HeroLookTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>A hero's record is loaded again whenever it changed: what he wore before goes.</summary>
    [Fact]
    public void AHeroShowsWhatHeWears()
    {
        var hero = HeroBattle.Begin("####").Hero;
        var own = hero.SkeletonAnimation.Data;
        var record = new PlayerHero(0) { Skin = 100 };
        record.ReplaceEquip((int)EquipmentType.Weapon, new PlayerEquipment { Id = 1006, Level = 20 });
        for (var i = 0; i < 3; i++) hero.LoadDataHero(record);
        _world.Step();
        Assert.Equal(Loaders.HeroCostumeElementData.Get<HeroCostumeElementData>(100)!.MainColor, hero.SkeletonAnimation.Glow);
        Assert.Equal(1, Glows());

        hero.LoadDataHero(new PlayerHero(0));
        _world.Step();
        Assert.Equal((own, null, 0), (hero.SkeletonAnimation.Data, hero.SkeletonAnimation.Glow, Glows()));
        Assert.Empty(_world.Complaints);

        int Glows()
        {
            var found = new List<SkinEffect>();
            hero.Object.GetAllInChildren(found, includeInactive: false);
            return found.Count;
        }
    }
}
