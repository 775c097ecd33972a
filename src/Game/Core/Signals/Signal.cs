using System.Runtime.CompilerServices;

namespace Eightfold;

/// <summary>
/// Event with a payload, which decouples features from each other. Declare it as a static field, as in
/// <c>BattleSignals</c>: <c>public static readonly Signal&lt;EnemyController&gt; KillEnemy = new();</c>. Raise it with
/// <c>BattleSignals.KillEnemy.Post(enemy)</c>, and subscribe with <c>BattleSignals.KillEnemy.Listen(this, enemy => …)</c>.
/// A post calls all listeners synchronously, in the order of their subscription.
/// </summary>
/// <param name="name">Name for logs; by default that of the field.</param>
public sealed class Signal<T>([CallerMemberName] string name = "") : AnySignal(name)
{
    /// <inheritdoc cref="AnySignal.Listen"/>
    public void Listen(SceneComponent listener, Action<T> hear) => Add(listener, hear);

    /// <inheritdoc cref="AnySignal.ListenAlways"/>
    public void ListenAlways(SceneComponent listener, Action<T> hear) => Listen(listener, about => Log.Guard(() => hear(about), ToString()));

    public void Post(T about) => Tell(about);
}

/// <summary>Signal without a payload.</summary>
public sealed class Signal([CallerMemberName] string name = "") : AnySignal(name)
{
    public void Post() => Tell(this);
}
