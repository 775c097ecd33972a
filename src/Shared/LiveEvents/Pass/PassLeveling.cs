namespace Eightfold;

/// <summary>Levels of a pass. Players reach them by earning experience, or buy them.</summary>
public sealed class PassLeveling(MoneyType expCurrency, AssetPath<EventData<PassLevels>> levels)
{
    public MoneyType ExpCurrency => expCurrency;

    /// <summary>Price of each level; null if levels can't be bought for a game currency.</summary>
    public AssetPath<EventData<PassLevels>>? Prices { get; init; }

    /// <summary>Request to buy all levels up to a given one.</summary>
    public OpCode? BuyRequest { get; init; }

    /// <summary>Whether the quests of the pass stay open at the maximum level, because they give more than experience.</summary>
    public bool KeepsQuestsAtMaxLevel { get; init; }

    public int MaxLevelOf(EventContext context) => context.Get(levels)?.Content.MaxLevel ?? 0;

    /// <summary>Whether the player can't do the quests of the pass any more, since they have no use at the maximum level.</summary>
    public bool AreQuestsOver(IPass pass, EventContext context) => !KeepsQuestsAtMaxLevel && pass.Level >= MaxLevelOf(context);

    /// <summary>Returns the experience needed from this level to the next.</summary>
    public int ExpToNext(int level, EventContext context) => context.Get(levels)?.Content[level].Exp ?? 0;

    /// <summary>Returns the player's level, plus the progress towards the next one as a fraction.</summary>
    public float ProgressOf(IPass pass, EventContext context) =>
        pass.Level + (pass.Level < MaxLevelOf(context) && ExpToNext(pass.Level, context) is > 0 and var required ? Math.Min(1, (float)pass.Exp / required) : 0);

    public void AddExperience(IPass pass, long amount, EventContext context)
    {
        pass.Exp += (int)amount;
        while (pass.Level < MaxLevelOf(context) && pass.Exp >= ExpToNext(pass.Level, context))
        {
            pass.Exp -= ExpToNext(pass.Level, context);
            pass.Level++;
        }
    }

    /// <summary>Adds levels, up to the maximum.</summary>
    public void AddLevels(IPass pass, int levels, EventContext context) =>
        pass.Level = Math.Max(pass.Level, Math.Min(pass.Level + levels, MaxLevelOf(context)));

    /// <summary>Returns the price and effect of buying all levels up to the given one, or the reason for a refusal.</summary>
    public AccountChange BuyLevelsUpTo(int level, IPass pass, EventContext context) =>
        level <= pass.Level || level > MaxLevelOf(context) || Prices is null || context.Get(Prices) is not { } prices ? LogicCode.INVALID_INPUT_DATA
        : new AccountChange([prices.Content.PriceOf(pass.Level, level)], () => pass.Level = level);
}

/// <summary>Experience or price of each level of a pass.</summary>
public sealed class PassLevels : SheetAsset<PassLevels>
{
    private List<PassLevel> _levels = [];

    public int MaxLevel => _levels.Count == 0 ? 0 : _levels[^1].Level;

    /// <summary>Row of a level, or the first row if there is no such level.</summary>
    public PassLevel this[int level] => _levels.Find(row => row.Level == level) ?? _levels[0];

    /// <summary>Returns the total price of the levels between two levels. The lower one is exclusive, the upper one inclusive.</summary>
    public Money PriceOf(int fromLevel, int toLevel) =>
        new(_levels[0].Cost.MoneyType, _levels.Where(row => fromLevel < row.Level && row.Level <= toLevel).Sum(row => row.Cost.Value));

    protected override void LoadData(List<SheetRow> rows)
    {
        _levels = rows.ConvertAll(row => new PassLevel(row.Int("level"), row.Int("exp"), row.Cost()));
        // Several levels can be bought at once for the sum of their prices, so all prices must be in the same currency.
        if (_levels.DistinctBy(level => level.Cost.MoneyType).Count() > 1) throw new InvalidDataException("its levels have prices in different currencies");
    }
}

public sealed record PassLevel(int Level, int Exp, Money Cost);
