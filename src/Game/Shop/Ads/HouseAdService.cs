namespace Eightfold;

/// <summary>Replaces the ad network, which only mobile devices have: the game shows ads for its own heroes.</summary>
public sealed class HouseAdService : IAds
{
    public bool IsReady => true;

    public void LoadAd(Action<bool> done) => done(true);

    public void ShowAd(string placement, Action<AdResult> done, Action<double> onRevenue) =>
        World.Assets.Template("ui/menu/advert")!.Create().Get<HouseAd>()!.Done = result =>
        {
            // House ads earn no money, but their impressions are reported.
            if (result == AdResult.Watched) onRevenue(0);
            done(result);
        };
}
