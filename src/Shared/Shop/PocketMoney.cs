using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Virtual dollars that replace real payments where no store is available. The player receives an allowance each
/// Monday, and unspent money is kept. It's limited: buying every pack at once would leave nothing to play for.
/// </summary>
public sealed class PocketMoney
{
    /// <summary>Weekly allowance in cents. Low enough to give only a small advantage in the game.</summary>
    public const int WeeklyCents = 1000;

    /// <summary>Maximum savings in cents. High enough for the most expensive pack.</summary>
    private const int MaxCents = 10_000;

    private const long SecondsInWeek = 7 * TimeHelper.SecondsInDay;

    /// <summary>Cents left after the last purchase, without the allowance since then.</summary>
    [JsonProperty("0")]
    public int BalanceCents { get; set; } = WeeklyCents;

    /// <summary>First Monday whose allowance isn't included in <see cref="BalanceCents"/> yet; 0 until the allowance starts.</summary>
    [JsonProperty("1")]
    public long NextMonday { get; set; }

    /// <summary>Starts the allowance, also for players who never buy anything.</summary>
    /// <param name="joinTime">Time when the player joined.</param>
    public void Begin(long joinTime)
    {
        if (NextMonday == 0) NextMonday = TimeHelper.GetNextMonday(joinTime);
    }

    /// <summary>Returns the cents that can be spent now.</summary>
    public int BalanceAt(long now) => NextMonday == 0 || now < NextMonday ? BalanceCents
        : Math.Max(BalanceCents, (int)Math.Min(MaxCents, BalanceCents + WeeklyCents * (1 + (now - NextMonday) / SecondsInWeek)));

    /// <param name="dollars">The price.</param>
    public bool CanAfford(float dollars, long now) => ToCents(dollars) <= BalanceAt(now);

    public void Pay(float dollars, long now) => (BalanceCents, NextMonday) = (Math.Max(0, BalanceAt(now) - ToCents(dollars)), TimeHelper.GetNextMonday(now));

    private static int ToCents(float dollars) => (int)MathF.Round(dollars * 100);
}
