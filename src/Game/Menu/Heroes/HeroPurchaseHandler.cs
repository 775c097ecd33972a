/*
 * Sends the purchase, and in the callback applies the change from HeroPacks.Buy to the account
 * before HeroAdded tells listeners.
 */
namespace Eightfold;

/// <summary>Buys heroes for in-game currency.</summary>
public static class HeroPurchaseHandler
{
    public static void BuyHero(int heroId) => Requests.Ask(OpCode.HERO_BUY, new OutboundBuilder().PutByte(heroId), () =>
    {
        ResourcesUtil.Instance.ApplyChange(HeroPacks.Buy(DataAccountPlayer.Account, heroId, DataAccountPlayer.Rules));
        AccountSignals.HeroAdded.Post(heroId);
    });
}
