namespace Eightfold.Server;

/// <summary>Grants the rewards for watching ads on the home screen. They are claimed in a fixed order.</summary>
public sealed class HomeAdsFeature : Feature
{
    public HomeAdsFeature() => On(OpCode.VIDEO_ADS_MAIN_COMPLETE, request =>
    {
        var (index, account) = (request.Body.GetByte(), request.Account);
        var (ads, track) = (account.Get<PlayerAds>(), Server.GetTable(AssetPaths.HomeAdRewards));
        if (index != ads.ClaimedRewardCount || track[index] is not { } step) return LogicCode.INVALID_INPUT_DATA;
        ads.ClaimReward();
        request.Answer.PutJson(Server.Rewards.Grant(account, step.Rewards));
        Server.Treasury.CountAd(account);
        return LogicCode.SUCCESS;
    });
}
