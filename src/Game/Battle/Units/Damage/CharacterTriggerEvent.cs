using R3;

namespace Eightfold;

/// <summary>Tells what happens to a unit in a fight to those who want to know.</summary>
public sealed class CharacterTriggerEvent
{
    private readonly List<Listener> _listeners = [];

    /// <summary>The other unit and the hit, where the event has them.</summary>
    public delegate void Heard(BaseCharacterController? other, FinalDamage? damage);

    /// <summary>Dispose the answer to stop listening.</summary>
    public IDisposable RegisterTrigger(CharacterEventType type, Heard heard) => Add(new Listener(type, (_, other, damage) => heard(other, damage)));

    /// <summary>Hears every event.</summary>
    public IDisposable RegisterAllTrigger(Action<CharacterEventType, BaseCharacterController?, FinalDamage?> heard) =>
        Add(new Listener(CharacterEventType.NotSet, heard));

    public void OnTrigger(CharacterEventType type, BaseCharacterController? other = null, FinalDamage? damage = null)
    {
        Tell(CharacterEventType.NotSet);
        Tell(type);

        void Tell(CharacterEventType wanted)
        {
            for (var i = 0; i < _listeners.Count; i++)
                if (_listeners[i].Type == wanted)
                    _listeners[i].Heard(type, other, damage);
        }
    }

    private IDisposable Add(Listener listener)
    {
        _listeners.Add(listener);
        return Disposable.Create(() => _listeners.Remove(listener));
    }

    private sealed record Listener(CharacterEventType Type, Action<CharacterEventType, BaseCharacterController?, FinalDamage?> Heard);
}
