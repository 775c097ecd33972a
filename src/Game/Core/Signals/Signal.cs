using System.Runtime.CompilerServices;

namespace Eightfold;

/// <summary>
/// Event with a payload, which decouples features from each other. Declare it as a static field, as in
/// <c>BattleSignals</c>: <c>public static readonly Signal&lt;EnemyController&gt; EnemyKilled = new();</c>. Raise it
/// with <c>BattleSignals.EnemyKilled.Post(enemy)</c>, and subscribe with <c>BattleSignals.EnemyKilled.Listen(this,
/// enemy => …)</c>. A post calls all listeners synchronously, in the order of their subscription.
/// </summary>
/// <param name="name">Name for logs. By default, the name of the field.</param>
public sealed class Signal<T>([CallerMemberName] string name = "") : SignalBase(name)
{
    /// <inheritdoc cref="SignalBase.Listen"/>
    public void Listen(SceneComponent listener, Action<T> callback) => Add(listener, callback);

    /// <inheritdoc cref="SignalBase.ListenDespiteErrors"/>
    public void ListenDespiteErrors(SceneComponent listener, Action<T> callback) => Listen(listener, payload => Log.Guard(() => callback(payload), ToString()));

    public void Post(T payload) => Notify(payload);
}

/// <summary>Signal without a payload.</summary>
public sealed class Signal([CallerMemberName] string name = "") : SignalBase(name)
{
    public void Post() => Notify(this);
}
