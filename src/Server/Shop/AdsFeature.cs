/*
 * Handles the claim for a watched video: it checks the claimed index against the player's position
 * in the reward track, records the claim, then answers with the granted rewards and adds one
 * VipIaaPoint.
 */
namespace Eightfold.Server;

/// <summary>Pays for the videos of the hub, in their order.</summary>
public sealed class AdsFeature : Feature
{
    public AdsFeature() => On(OpCode.VIDEO_ADS_MAIN_COMPLETE, request =>
    {
        var (index, account) = (request.Body.GetByte(), request.Account);
        var (ads, track) = (account.Get<PlayerAds>(), Server.Rules<RewardTrack>(Loaders.HomeAdsData.Path));
        // Checked before anything changes, so a refused claim leaves the account as it was.
        if (index != ads.AdCurrent || track[index] is not { } step) return LogicCode.INVALID_INPUT_DATA;
        ads.ClaimAnAd(track, Server.Rules<VipData>(Loaders.VipIaaData.Path).GetVipConfigData(account.Get<PlayerBasicInfo>().VipIaaLevel));
        request.Answer.PutJson(Server.Rewards.Grant(account, step.Rewards));
        Server.Count(account, QuestType.WATCH_ADS);
        Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.VipIaaPoint, 1));
        return LogicCode.SUCCESS;
    });
}
