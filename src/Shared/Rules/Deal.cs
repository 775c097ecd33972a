namespace Eightfold;

/// <summary>
/// What can be had for a price. Screens show it before anybody pays; then the server does it, and the client does the same
/// when it hears of it.
/// </summary>
/// <param name="Refusal">Why it can't be done; the money isn't looked at.</param>
/// <param name="Do">What it does to the account, beside the price.</param>
public sealed record Deal(LogicCode Refusal, IReadOnlyList<Money> Costs, Action Do)
{
    public Deal(IReadOnlyList<Money> costs, Action action) : this(LogicCode.SUCCESS, costs, action) { }

    public bool IsPossible => Refusal == LogicCode.SUCCESS;

    public static implicit operator Deal(LogicCode refusal) => new(refusal, [], () => { });
}
