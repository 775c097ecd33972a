/*
 * Answers the requests of the survival modes and does their daily upkeep. The constructor ties
 * each operation code to a handler; most build an AccountChange and pass it through Execute to the
 * treasury, whose code becomes the answer. Rerolling and healing instead work directly on the
 * account's PlayerSurvival2, the run in progress. BeginDay tops up tickets and clears the shop's
 * purchase counts when the week has changed, which it knows from the stored ShopWeek.
 */
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Handles survival and the survival event outside of battles: talents, cards, tickets, and a shop that is restocked each week.</summary>
public sealed class SurvivalFeature : Feature
{
    public SurvivalFeature()
    {
        // Arguments are evaluated from left to right, so the order of the two bytes in the request
        // decides which parameter gets which.
        On(OpCode.SURVIVAL_UPGRADE_TALENT,
            request => Execute(request, SurvivalTalents.Learn(Server.ContextOf(request.Account), request.Body.GetByte(), request.Body.GetByte())));
        On(OpCode.SURVIVAL_RESET_TALENT, request => Execute(request, SurvivalTalents.Reset(Server.ContextOf(request.Account))));
        On(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, request =>
        {
            // The body is read in sequence: card, paid flag, wave. Another order would misread the
            // request.
            var (cardId, isPaid, wave) = (request.Body.GetShort(), request.Body.GetBool(), request.Body.GetShort());
            var player = Server.ContextOf(request.Account);
            // The request must say rightly whether the card has a price; otherwise it is refused
            // before Pick is called.
            return isPaid == Survival2Cards.HasPrice(request.Account.Get<PlayerSurvival2>(), cardId)
                ? Execute(request, Survival2Cards.Pick(player, cardId, wave))
                : LogicCode.INVALID_INPUT_DATA;
        });
        On(OpCode.SURVIVAL_RANDOM_LEAVE, request =>
        {
            // Leaving the mode abandons the run, just as a restart of the game does.
            Server.StartGame(request.Account);
            return LogicCode.SUCCESS;
        });
        On(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD, RerollCards);
        On(OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, Heal);
        On(OpCode.SURVIVAL_BUY_TICKET, request => GiveTicket(request, SurvivalTickets.CreatePurchase(Server.ContextOf(request.Account))));
        On(OpCode.SURVIVAL_WATCH_ADS_TICKET, request =>
        {
            var code = GiveTicket(request, SurvivalTickets.CreateAdClaim(Server.ContextOf(request.Account)));
            // The ad is counted only after the claim went through, so a refused claim doesn't use
            // one up.
            if (code == LogicCode.SUCCESS) Server.Treasury.CountAd(request.Account);
            return code;
        });
    }

    /// <summary>For developers: offers other cards for the latest completed wave.</summary>
    private LogicCode RerollCards(Request request)
    {
        var (run, player) = (request.Account.Get<PlayerSurvival2>(), Server.ContextOf(request.Account));
        if (!Server.IsForDevelopers) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        if (run.SavedWave == 0) return LogicCode.INVALID_INPUT_DATA;
        // The choice for this wave is removed before the draw, so DrawOffer sees the run without
        // it.
        run.ChosenCardIds.Remove(run.SavedWave);
        run.OfferedCardIds = Survival2Cards.DrawOffer(Survival2Tables.Of(player).Cards, run, run.SavedWave);
        request.Answer.PutShortList(run.OfferedCardIds);
        return LogicCode.SUCCESS;
    }

    protected internal override void OnGameStarted(Account account) => account.Get<PlayerSurvival2>().Abandon();

    protected internal override void BeginDay(Account account)
    {
        TopUpTickets(account);
        // The season number of the shop's event serves as the week, and 0 stands for no run. Going
        // from week 12 to no run and then to 13 clears the counts twice.
        var (week, shop) = (EventCalendar.Of(Server).GetRun(GameEventType.SURVIVAL_SHOP)?.Season ?? 0, account.Get<ShopWeek>());
        if (shop.Week == week) return;
        shop.Week = week;
        account.Get<PlayerSurvival>().PurchaseCounts.Clear();
    }

    /// <summary>Tops up the daily tickets of the survival event.</summary>
    private void TopUpTickets(Account account)
    {
        var rules = Survival2Tables.Of(Server.ContextOf(account)).Config;
        // With a minimum of 5, an account that holds 3 gets 2; one that holds 7 gets nothing and
        // keeps its surplus.
        if (rules.MinTickets - account.Info.GetMoney(rules.Cost.MoneyType) is > 0 and var missing)
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)rules.Cost.MoneyType, missing));
    }

    private LogicCode Execute(Request request, AccountChange change) => Server.Treasury.Execute(request.Account, change);

    private LogicCode Heal(Request request)
    {
        var run = request.Account.Get<PlayerSurvival2>();
        if (!run.HasUnusedAdHealing) return LogicCode.INVALID_INPUT_DATA;
        Server.Treasury.CountAd(request.Account);
        // Healing starts from the larger of the two health values and stops at full: 0.7 with an
        // ad share of 0.5 would be 1.2, and becomes 1.
        var healedFraction = Math.Min(1,
            Math.Max(run.HealthFraction, run.SavedHealth / PlayerSurvival2.FullHealth)
                + Survival2Tables.AdHealingFor(Server.ContextOf(request.Account)));
        run.HealByAd((int)MathF.Round(healedFraction * PlayerSurvival2.FullHealth));
        request.Answer.PutShort((short)run.SavedHealth);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// The ticket follows only when the change succeeded. The code is returned either way, so that
    /// the caller can tell whether to count an ad.
    /// </summary>
    private LogicCode GiveTicket(Request request, AccountChange change)
    {
        var code = Execute(request, change);
        if (code == LogicCode.SUCCESS) Server.Treasury.Give(request.Account, new Resource(SurvivalBattles.Ticket));
        return code;
    }

    [StoredAs("SurvivalShop")]
    private sealed class ShopWeek
    {
        /// <summary>Week to which the current purchases belong.</summary>
        [JsonProperty("0")]
        public int Week { get; set; }
    }
}
