namespace Eightfold;

/// <summary>Gives a hero's skeleton the look that his record says. It stands beside the skeleton.</summary>
public sealed class NewSkinPlayer : SceneComponent
{
    public void UpdateInfoSkin(PlayerHero playerHero) =>
        Object.Get<Skeleton>()!.Data = World.Assets.Get<SkeletonData>(HeroBannerInfo.Of(playerHero.HeroId).HeroName);
}
