/*
 * Requests the hero, and settles the change from HeroPacks.Buy in the callback, before AddHero is
 * posted.
 */
namespace Eightfold;

/// <summary>Buys heroes for in-game currency.</summary>
public static class HeroTrade
{
    public static void BuyHero(int heroId) => Requests.Ask(OpCode.HERO_BUY, new UnknownOutbound().PutByte(heroId), () =>
    {
        ResourcesUtil.Instance.Settle(HeroPacks.Buy(DataAccountPlayer.Own, heroId, DataAccountPlayer.Rules));
        AccountSignals.AddHero.Post(heroId);
    });
}
