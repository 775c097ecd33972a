namespace Eightfold;

/// <summary>Stands in for the advertisers of a phone: the game presents its own heroes.</summary>
public sealed class HouseAds : IAds
{
    public bool IsReady => true;

    public void Load(Action<bool> done) => done(true);

    public void Show(string placement, Action<AdResult> done, Action<double> paid) =>
        World.Assets.Template("ui/menu/advert")!.Create().Get<HouseAd>()!.Done = result =>
        {
            // Heroes pay nothing, but somebody has seen them.
            if (result == AdResult.Watched) paid(0);
            done(result);
        };
}
