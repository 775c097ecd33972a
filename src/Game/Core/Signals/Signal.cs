using System.Runtime.CompilerServices;

namespace Eightfold;

/// <summary>
/// What one feature tells all others, without knowing who hears it. It is a line beside its topic, as in
/// <c>BattleSignals</c>: <c>public static readonly Signal&lt;EnemyController&gt; KillEnemy = new();</c>. Who has news calls
/// <c>BattleSignals.KillEnemy.Post(enemy)</c>, who wants them <c>BattleSignals.KillEnemy.Listen(this, enemy => …)</c>.
/// A post calls the listeners at once, in the order in which they came; when it returns, all have heard.
/// </summary>
/// <param name="name">For logs; by itself that of the field.</param>
public sealed class Signal<T>([CallerMemberName] string name = "") : AnySignal(name)
{
    /// <inheritdoc cref="AnySignal.Listen"/>
    public void Listen(SceneComponent listener, Action<T> hear) => Add(listener, hear);

    /// <inheritdoc cref="AnySignal.ListenAlways"/>
    public void ListenAlways(SceneComponent listener, Action<T> hear) => Listen(listener, about => Log.Guard(() => hear(about), ToString()));

    public void Post(T about) => Tell(about);
}

/// <summary>A <see cref="Signal{T}"/> that says it all by coming.</summary>
public sealed class Signal([CallerMemberName] string name = "") : AnySignal(name)
{
    public void Post() => Tell(this);
}
