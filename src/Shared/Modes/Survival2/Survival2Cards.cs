namespace Eightfold;

/// <summary>Buff cards of the survival event. After some waves, the player chooses one of a few cards; all chosen cards stay active.</summary>
public static class Survival2Cards
{
    private const int OfferSize = 3;

    /// <summary>Number of waves after which the maximum rarity of the offered cards rises by one.</summary>
    private const int WavesPerRarity = 4;

    private const int InitialMaxRarity = 3;

    /// <summary>
    /// Returns the cards offered after a wave: at most one of each rarity, the best last, and not all of the same
    /// theme. Within a season, players who have chosen the same cards get the same offers.
    /// </summary>
    public static List<int> DrawOffer(BuffCards cards, PlayerSurvival2 run, int wave)
    {
        var chosen = run.ChosenCardIds.Where(pick => pick.Key != wave).Select(pick => pick.Value).ToHashSet();
        var pool = cards.Cards.Where(card => !chosen.Contains(card.Id) && (int)card.Rarity <= InitialMaxRarity + wave / WavesPerRarity).ToArray();
        new Random((int)run.CurrentSeason * 1000 + wave).Shuffle(pool);
        var offer = new List<BuffCard>();
        foreach (var card in pool)
            if (offer.Count < OfferSize
                && !offer.Exists(offered => offered.Rarity == card.Rarity)
                && !(offer.Count == OfferSize - 1 && offer.TrueForAll(offered => offered.Theme == card.Theme)))
                offer.Add(card);
        return [.. offer.OrderBy(card => card.Rarity).Select(card => card.Id)];
    }

    /// <summary>Whether a card has a price. Only the last card of an offer does.</summary>
    public static bool HasPrice(PlayerSurvival2 run, int cardId) => run.OfferedCardIds.Count > 0 && run.OfferedCardIds[^1] == cardId;

    public static AccountChange Pick(PlayerContext player, int cardId, int wave)
    {
        var run = player.Account.Get<PlayerSurvival2>();
        if (!run.OfferedCardIds.Contains(cardId) || run.OfferedWave != wave || Survival2Tables.Of(player).Cards.GetCard(cardId) is not { } card)
            return LogicCode.INVALID_INPUT_DATA;
        return new AccountChange(HasPrice(run, cardId) ? [card.Cost] : [], () =>
        {
            run.AddBuffCard(wave, cardId);
            run.OfferedCardIds.Clear();
        });
    }

    /// <summary>Returns the combined modifier of all chosen cards.</summary>
    public static Modifier GetModifier(BuffCards cards, PlayerSurvival2? run)
    {
        var modifier = new Modifier();
        foreach (var id in run?.ChosenCardIds.Values.AsEnumerable() ?? [])
            if (cards.GetCard(id) is { } card)
                modifier.Add(card.Buff.GetModifier());
        return modifier;
    }
}
