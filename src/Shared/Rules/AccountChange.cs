namespace Eightfold;

/// <summary>
/// Change to an account, and its price. Screens show the price beforehand. The server applies the change first; the
/// client does the same once the server has confirmed it.
/// </summary>
/// <param name="Result">
/// <see cref="LogicCode.SUCCESS"/>, or the reason why the change isn't possible. Doesn't consider whether the player
/// has enough money.
/// </param>
/// <param name="Apply">Changes the account, without the payment.</param>
public sealed record AccountChange(LogicCode Result, IReadOnlyList<Money> Costs, Action Apply)
{
    public AccountChange(IReadOnlyList<Money> costs, Action action) : this(LogicCode.SUCCESS, costs, action) { }

    public bool IsPossible => Result == LogicCode.SUCCESS;

    public static implicit operator AccountChange(LogicCode refusal) => new(refusal, [], () => { });
}
