using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// What the packs are paid with whose price is in dollars, where no store takes real ones: some comes each Monday, and what isn't
/// spent stays. Whoever could have all of them at once would have nothing left to play for.
/// </summary>
public sealed class PocketMoney
{
    /// <summary>Cents. A player who spends that much shortens his way a little, and no more.</summary>
    public const int Weekly = 1000;

    /// <summary>The dearest pack can be saved for.</summary>
    private const int Most = 10_000;

    private const long SecondsInWeek = 7 * TimeHelper.SecondsInDay;

    /// <summary>Cents, as they were counted last.</summary>
    [JsonProperty("0")]
    public int Counted { get; set; } = Weekly;

    /// <summary>The first Monday that isn't counted yet; 0 before the first one is known.</summary>
    [JsonProperty("1")]
    public long NextMonday { get; set; }

    /// <summary>It comes to those, too, who have never bought anything.</summary>
    /// <param name="joined">When the player did.</param>
    public void Begin(long joined)
    {
        if (NextMonday == 0) NextMonday = TimeHelper.NextMonday(joined);
    }

    /// <summary>Cents that can be spent now.</summary>
    public int Left(long now) => NextMonday == 0 || now < NextMonday ? Counted
        : Math.Max(Counted, (int)Math.Min(Most, Counted + Weekly * (1 + (now - NextMonday) / SecondsInWeek)));

    /// <param name="dollars">The price.</param>
    public bool IsEnough(float dollars, long now) => Cents(dollars) <= Left(now);

    public void Pay(float dollars, long now) => (Counted, NextMonday) = (Math.Max(0, Left(now) - Cents(dollars)), TimeHelper.NextMonday(now));

    private static int Cents(float dollars) => (int)MathF.Round(dollars * 100);
}
