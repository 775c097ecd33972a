namespace Eightfold;

/// <summary>The levels of a pass. Whoever earns its experience climbs; what is left of the way can be bought.</summary>
public sealed class PassLadder(MoneyType experience, Loader<EventData<PassLevels>> levels)
{
    public MoneyType Experience => experience;

    /// <summary>What each level costs for who doesn't want to wait; null where none is sold for money of the game.</summary>
    public Loader<EventData<PassLevels>>? Prices { get; init; }

    /// <summary>Asks for all levels up to one.</summary>
    public OpCode? Buy { get; init; }

    public int LastOf(EventMoment now) => now.Get(levels)?.Content.Last ?? 0;

    /// <summary>What the next level takes.</summary>
    public int ExpOf(int level, EventMoment now) => now.Get(levels)?.Content[level].Exp ?? 0;

    /// <summary>The player's level, and how near he is to the next one.</summary>
    public float WayOf(IPass pass, EventMoment now) =>
        pass.Level + (pass.Level < LastOf(now) && ExpOf(pass.Level, now) is > 0 and var needed ? Math.Min(1, (float)pass.Exp / needed) : 0);

    public void Earn(IPass pass, long amount, EventMoment now)
    {
        pass.Exp += (int)amount;
        while (pass.Level < LastOf(now) && pass.Exp >= ExpOf(pass.Level, now))
        {
            pass.Exp -= ExpOf(pass.Level, now);
            pass.Level++;
        }
    }

    /// <summary>So many levels at once, or as many as are left.</summary>
    public void Climb(IPass pass, int levels, EventMoment now) => pass.Level = Math.Max(pass.Level, Math.Min(pass.Level + levels, LastOf(now)));

    /// <summary>All levels above the player's up to this one.</summary>
    public Deal BuyTo(int level, IPass pass, EventMoment now) =>
        level <= pass.Level || level > LastOf(now) || Prices is null || now.Get(Prices) is not { } prices ? LogicCode.INVALID_INPUT_DATA
        : new Deal([prices.Content.PriceOf(pass.Level, level)], () => pass.Level = level);
}

/// <summary>What the levels of a pass take, or what they cost.</summary>
public sealed class PassLevels : SheetAsset<PassLevels>
{
    private List<PassLevel> _levels = [];

    public int Last => _levels.Count == 0 ? 0 : _levels[^1].Level;

    /// <summary>The first one stands for those that the table doesn't know.</summary>
    public PassLevel this[int level] => _levels.Find(row => row.Level == level) ?? _levels[0];

    /// <summary>Of the levels behind the first one up to the second.</summary>
    public Money PriceOf(int from, int to) =>
        new(_levels[0].Cost.MoneyType,
            _levels.Where(row => from < row.Level && row.Level <= to && row.Cost.MoneyType == _levels[0].Cost.MoneyType).Sum(row => row.Cost.Value));

    protected override void LoadData(List<SheetRow> rows) => _levels = rows.ConvertAll(row => new PassLevel(row.Int("level"), row.Int("exp"), row.Cost()));
}

public sealed record PassLevel(int Level, int Exp, Money Cost);
