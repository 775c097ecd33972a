using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>What there is to both survivals beside their fights: talents, cards, tickets, and a shop that is full again each week.</summary>
public sealed class SurvivalFeature : Feature
{
    public SurvivalFeature()
    {
        On(OpCode.SURVIVAL_UPGRADE_TALENT,
            request => Settle(request, SurvivalTalents.Learn(Server.BuyerOf(request.Account), request.Body.GetByte(), request.Body.GetByte())));
        On(OpCode.SURVIVAL_RESET_TALENT, request => Settle(request, SurvivalTalents.Reset(Server.BuyerOf(request.Account))));
        On(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, request =>
        {
            var (card, isPaid, wave) = (request.Body.GetShort(), request.Body.GetBool(), request.Body.GetShort());
            var player = Server.BuyerOf(request.Account);
            return isPaid == Survival2Cards.IsPaid(request.Account.Get<PlayerSurvival2>(), card)
                ? Settle(request, Survival2Cards.Pick(player, card, wave))
                : LogicCode.INVALID_INPUT_DATA;
        });
        On(OpCode.SURVIVAL_RANDOM_LEAVE, request =>
        {
            Server.Start(request.Account);
            return LogicCode.SUCCESS;
        });
        On(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD, OfferAgain);
        On(OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, Heal);
        On(OpCode.SURVIVAL_BUY_TICKET, request => GiveTicket(request, SurvivalTickets.Buy(Server.BuyerOf(request.Account))));
        On(OpCode.SURVIVAL_WATCH_ADS_TICKET, request =>
        {
            var refusal = GiveTicket(request, SurvivalTickets.Watch(Server.BuyerOf(request.Account)));
            if (refusal == LogicCode.SUCCESS) Server.Treasury.CountAdvert(request.Account);
            return refusal;
        });
    }

    /// <summary>For developers who try cards: others of the wave that was won last.</summary>
    private LogicCode OfferAgain(Request request)
    {
        var (run, player) = (request.Account.Get<PlayerSurvival2>(), Server.BuyerOf(request.Account));
        if (!Server.IsForDevelopers) return LogicCode.FEATURE_NOT_IMPLEMENTED;
        if (run.SavedWave == 0) return LogicCode.INVALID_INPUT_DATA;
        run.BuffCardMap.Remove(run.SavedWave);
        run.ChoosingBuffCard = Survival2Cards.Offer(Survival2DataCollection.Of(player).Cards, run, run.SavedWave);
        request.Answer.PutShortList(run.ChoosingBuffCard);
        return LogicCode.SUCCESS;
    }

    protected internal override void Start(Account account) => account.Get<PlayerSurvival2>().Leave();

    protected internal override void BeginDay(Account account)
    {
        TopUp(account);
        var (week, shop) = (EventCalendar.Of(Server).GetEventTime(GameEventType.SURVIVAL_SHOP)?.Season ?? 0, account.Get<Shop>());
        if (shop.Week == week) return;
        shop.Week = week;
        account.Get<PlayerSurvival>().ShopHistory.Clear();
    }

    /// <summary>The ladder of waves gives as many tickets as are missing.</summary>
    private void TopUp(Account account)
    {
        var rules = Survival2DataCollection.Of(Server.BuyerOf(account)).Config;
        if (rules.DailyTicket - account.Info.GetMoney(rules.Cost.MoneyType) is > 0 and var missing)
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)rules.Cost.MoneyType, missing));
    }

    private LogicCode Settle(Request request, Deal deal) => Server.Treasury.Settle(request.Account, deal);

    private LogicCode Heal(Request request)
    {
        var run = request.Account.Get<PlayerSurvival2>();
        if (!run.CanRegenByAd) return LogicCode.INVALID_INPUT_DATA;
        Server.Treasury.CountAdvert(request.Account);
        var healed = Math.Min(1,
            Math.Max(run.HealthPercent, run.SavedHealth / PlayerSurvival2.FullHealth) + Survival2DataCollection.HealFor(Server.BuyerOf(request.Account)));
        run.OnWatchAdRegenHealthSuccess((int)MathF.Round(healed * PlayerSurvival2.FullHealth));
        request.Answer.PutShort((short)run.SavedHealth);
        return LogicCode.SUCCESS;
    }

    private LogicCode GiveTicket(Request request, Deal deal)
    {
        var refusal = Settle(request, deal);
        if (refusal == LogicCode.SUCCESS) Server.Treasury.Give(request.Account, new Resource(SurvivalBattles.Ticket));
        return refusal;
    }

    [StoredAs("SurvivalShop")]
    private sealed class Shop
    {
        /// <summary>That the purchases are of.</summary>
        [JsonProperty("0")]
        public int Week { get; set; }
    }
}
