namespace Eightfold;

/// <summary>The cards between the waves: who wins takes one of a few, and fights with all that he has taken.</summary>
public static class Survival2Cards
{
    private const int Offered = 3;

    /// <summary>So many waves later the next grade is among them.</summary>
    private const int WavesToGrade = 4;

    private const int FirstGrade = 3;

    /// <summary>
    /// What a wave offers: different grades, the best last, and never all of one road. Everybody is offered the same in a season,
    /// as long as he hasn't taken something else.
    /// </summary>
    public static List<int> Offer(BuffCards cards, PlayerSurvival2 run, int wave)
    {
        var taken = run.BuffCardMap.Where(pick => pick.Key != wave).Select(pick => pick.Value).ToHashSet();
        var pool = cards.Cards.Where(card => !taken.Contains(card.Id) && (int)card.Rarity <= FirstGrade + wave / WavesToGrade).ToArray();
        new Random((int)run.CurrentSeason * 1000 + wave).Shuffle(pool);
        var offer = new List<BuffCard>();
        foreach (var card in pool)
            if (offer.Count < Offered
                && !offer.Exists(other => other.Rarity == card.Rarity)
                && !(offer.Count == Offered - 1 && offer.TrueForAll(other => other.Road == card.Road)))
                offer.Add(card);
        return [.. offer.OrderBy(card => card.Rarity).Select(card => card.Id)];
    }

    /// <summary>The last of an offer has its price, the others are free.</summary>
    public static bool IsPaid(PlayerSurvival2 run, int cardId) => run.ChoosingBuffCard.Count > 0 && run.ChoosingBuffCard[^1] == cardId;

    public static Deal Pick(Buyer player, int cardId, int wave)
    {
        var run = player.Account.Get<PlayerSurvival2>();
        if (!run.ChoosingBuffCard.Contains(cardId) || run.OfferedWave != wave || Survival2DataCollection.Of(player).Cards.GetCardDetail(cardId) is not { } card)
            return LogicCode.INVALID_INPUT_DATA;
        return new Deal(IsPaid(run, cardId) ? [card.Cost] : [], () =>
        {
            run.AddBuffCard(wave, cardId);
            run.ChoosingBuffCard.Clear();
        });
    }

    /// <summary>What all that were taken do together.</summary>
    public static Modifier GetModifier(BuffCards cards, PlayerSurvival2? run)
    {
        var all = new Modifier();
        foreach (var id in run?.BuffCardMap.Values.AsEnumerable() ?? [])
            if (cards.GetCardDetail(id) is { } card)
                all.Add(card.BuffOpt.GetModifier());
        return all;
    }
}
