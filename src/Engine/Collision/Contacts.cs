using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Tracks which colliders touch. After each fixed step, all touching pairs are found first. Then their components are
/// notified, in the order in which the colliders were activated.
/// </summary>
internal sealed class Contacts(Collisions collisions)
{
    private const Callbacks TriggerCallbacks = Callbacks.ContactBegin | Callbacks.ContactStay | Callbacks.ContactEnd;
    private const Callbacks HitCallbacks = Callbacks.HitBegin | Callbacks.HitEnd;

    private Contact[] _contacts = new Contact[128];
    private Contact[] _previousContacts = new Contact[128];
    private ulong[] _keys = new ulong[128];
    private int _count;
    private int _previousCount;

    public ReadOnlySpan<Contact> Current => _contacts.AsSpan(0, _count);

    public void Step()
    {
        (_contacts, _previousContacts) = (_previousContacts, _contacts);
        (_count, _previousCount) = (0, _count);
        FindPairs();
        collisions.RigidBodies.AddContactsTo(this);
        MergeWithPrevious();
        NotifyEnds();
        NotifyCurrent();
    }

    /// <summary>Records that two colliders touch. The normal points from the second to the first.</summary>
    public void Add(Collider a, Collider b, Vector2 point, Vector2 normal)
    {
        if (a.ActivationNumber > b.ActivationNumber) (a, b, normal) = (b, a, -normal);
        if (_count == _contacts.Length) Array.Resize(ref _contacts, _count * 2);
        if (_count == _keys.Length) Array.Resize(ref _keys, _count * 2);
        var isTrigger = a.IsTrigger || b.IsTrigger;
        _keys[_count] = (ulong)a.ActivationNumber << 32 | (uint)b.ActivationNumber << 1 | (isTrigger ? 0u : 1u);
        _contacts[_count++] = new Contact(_keys[_count - 1], a, b, a.DeactivationCount, b.DeactivationCount, point, normal);
    }

    private void FindPairs()
    {
        var active = collisions.Tree.Active;
        for (var i = 0; i < active.Count; i++)
        {
            var collider = active[i];
            if (!collider.HadFirstFrame || !Listens(collider, TriggerCallbacks | HitCallbacks)) continue;
            var shape = collider.Shape;
            for (var part = 0; part < shape.PartCount; part++) FindPairs(collider, shape, part);
        }
    }

    private void FindPairs(Collider collider, ColliderShape shape, int part)
    {
        foreach (var (other, otherPart) in collisions.Tree.Query(shape.PartBounds(part)))
        {
            if (ReferenceEquals(other.Object, collider.Object) || !other.HadFirstFrame) continue;
            // If both colliders have listeners, the pair is added only once, for the collider that was activated first.
            if (other.ActivationNumber < collider.ActivationNumber && Listens(other, TriggerCallbacks | HitCallbacks)) continue;
            if (!collisions.Layers.CanCollide(collider.Object.Layer, other.Object.Layer)) continue;
            var callbacks = collider.IsTrigger || other.IsTrigger ? TriggerCallbacks : HitCallbacks;
            if (!Listens(collider, callbacks) && !Listens(other, callbacks)) continue;
            if (callbacks == HitCallbacks && (collider.IsDynamic || other.IsDynamic)) continue;
            if (!collisions.AreTouching(shape, part, other.Shape, otherPart, out var normal)) continue;
            var point = callbacks == HitCallbacks ? MinkowskiDifference.ContactPoint(shape, part, other.Shape, otherPart, Vector2.Zero, normal) : default;
            Add(collider, other, point, normal);
        }
    }

    /// <summary>Sorts the pairs, removes duplicates, and copies from the last step which of the two colliders were notified.</summary>
    private void MergeWithPrevious()
    {
        _keys.AsSpan(0, _count).Sort(_contacts.AsSpan(0, _count));
        var count = 0;
        var previous = 0;
        for (var i = 0; i < _count; i++)
        {
            if (count > 0 && _contacts[count - 1].Key == _contacts[i].Key) continue;
            ref var contact = ref _contacts[count++];
            contact = _contacts[i];
            while (previous < _previousCount && _previousContacts[previous].Key < contact.Key) previous++;
            if (previous == _previousCount || _previousContacts[previous].Key != contact.Key) continue;
            (contact.WasNotifiedA, contact.WasNotifiedB) = (_previousContacts[previous].WasNotifiedA, _previousContacts[previous].WasNotifiedB);
            _previousContacts[previous].Persists = true;
        }
        _count = count;
    }

    private void NotifyEnds()
    {
        for (var i = 0; i < _previousCount; i++)
        {
            var (contact, callback) = (_previousContacts[i], _previousContacts[i].IsTrigger ? Callbacks.ContactEnd : Callbacks.HitEnd);
            if (contact.Persists) continue;
            // An object that was deactivated in the meantime isn't notified.
            if (contact.WasNotifiedA && contact.A.DeactivationCount == contact.DeactivationCountA) Notify(contact.A, contact.B, callback, default);
            if (contact.WasNotifiedB && contact.B.DeactivationCount == contact.DeactivationCountB) Notify(contact.B, contact.A, callback, default);
        }
    }

    private void NotifyCurrent()
    {
        for (var i = 0; i < _count; i++)
        {
            ref var contact = ref _contacts[i];
            contact.WasNotifiedA = NotifySide(contact, contact.A, contact.B, contact.Normal, contact.WasNotifiedA);
            contact.WasNotifiedB = NotifySide(contact, contact.B, contact.A, -contact.Normal, contact.WasNotifiedB);
        }
    }

    private static bool NotifySide(in Contact contact, Collider receiver, Collider other, Vector2 normal, bool wasNotified)
    {
        if (!contact.IsValid) return wasNotified;
        if (contact.IsTrigger) Notify(receiver, other, wasNotified ? Callbacks.ContactStay : Callbacks.ContactBegin, default);
        else if (!wasNotified) Notify(receiver, other, Callbacks.HitBegin, new Hit(other, contact.Point, normal, 0));
        return true;
    }

    private static void Notify(Collider receiver, Collider other, Callbacks callback, in Hit hit)
    {
        if (!Listens(receiver, callback)) return;
        var isEnd = callback is Callbacks.ContactEnd or Callbacks.HitEnd;
        var activationNumber = other.ActivationNumber;
        var components = receiver.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if ((component.Overridden & callback) == 0 || component.Stage != ComponentStage.Active || !component.HadFirstFrame) continue;
            // The previous callback may have deactivated the other collider.
            if (other.ActivationNumber != activationNumber && !isEnd) return;
            try
            {
                switch (callback)
                {
                    case Callbacks.ContactBegin: component.OnContactBegin(other); break;
                    case Callbacks.ContactStay: component.OnContactStay(other); break;
                    case Callbacks.ContactEnd: component.OnContactEnd(other); break;
                    case Callbacks.HitBegin: component.OnHitBegin(hit); break;
                    case Callbacks.HitEnd: component.OnHitEnd(other); break;
                }
            }
            catch (Exception error)
            {
                component.LogError(callback, error);
            }
        }
    }

    private static bool Listens(Collider collider, Callbacks callbacks) => (collider.Object.Overridden & callbacks) != 0;
}

/// <summary>Two touching colliders. A was activated before B.</summary>
internal struct Contact(ulong key, Collider a, Collider b, int deactivationCountA, int deactivationCountB, Vector2 point, Vector2 normal)
{
    /// <summary>Sort key: the activation numbers of A and B. The lowest bit is 0 if one of them is a trigger.</summary>
    public readonly ulong Key = key;

    public readonly Collider A = a;
    public readonly Collider B = b;

    /// <summary><see cref="Collider.DeactivationCount"/> of A when the contact was found.</summary>
    public readonly int DeactivationCountA = deactivationCountA;

    public readonly int DeactivationCountB = deactivationCountB;
    public readonly Vector2 Point = point;

    /// <summary>Points from B to A.</summary>
    public readonly Vector2 Normal = normal;

    /// <summary>Whether A has been notified that the contact began.</summary>
    public bool WasNotifiedA;

    public bool WasNotifiedB;

    /// <summary>Whether the colliders still touch in the following step.</summary>
    public bool Persists;

    public readonly bool IsTrigger => (Key & 1) == 0;

    /// <summary>Whether neither collider was deactivated since the contact was found.</summary>
    public readonly bool IsValid => A.ActivationNumber == (int)(Key >> 32) && B.ActivationNumber == (int)((uint)Key >> 1);
}
