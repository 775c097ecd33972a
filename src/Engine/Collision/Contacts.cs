using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Who touches whom. After each fixed step all pairs are found first and their components told afterwards, in the
/// order in which the colliders were switched on.
/// </summary>
internal sealed class Contacts(Collisions collisions)
{
    private const Callbacks Felt = Callbacks.ContactBegin | Callbacks.ContactStay | Callbacks.ContactEnd;
    private const Callbacks Solid = Callbacks.HitBegin | Callbacks.HitEnd;

    private Contact[] _contacts = new Contact[128];
    private Contact[] _before = new Contact[128];
    private ulong[] _keys = new ulong[128];
    private int _count;
    private int _countBefore;

    public ReadOnlySpan<Contact> Current => _contacts.AsSpan(0, _count);

    public void Step()
    {
        (_contacts, _before) = (_before, _contacts);
        (_count, _countBefore) = (0, _count);
        Find();
        collisions.Loose.FindContacts(this);
        Sort();
        TellEnds();
        TellOthers();
    }

    /// <summary>Notes that two colliders touch; the normal leads from the second to the first.</summary>
    public void Add(Collider a, Collider b, Vector2 point, Vector2 normal)
    {
        if (a.Number > b.Number) (a, b, normal) = (b, a, -normal);
        if (_count == _contacts.Length) Array.Resize(ref _contacts, _count * 2);
        if (_count == _keys.Length) Array.Resize(ref _keys, _count * 2);
        var isFelt = a.IsTrigger || b.IsTrigger;
        _keys[_count] = (ulong)a.Number << 32 | (uint)b.Number << 1 | (isFelt ? 0u : 1u);
        _contacts[_count++] = new Contact(_keys[_count - 1], a, b, a.Life, b.Life, point, normal);
    }

    private void Find()
    {
        var active = collisions.Tree.Active;
        for (var i = 0; i < active.Count; i++)
        {
            var collider = active[i];
            if (!collider.HadFirstFrame || !Listens(collider, Felt | Solid)) continue;
            var shape = collider.Shape;
            for (var part = 0; part < shape.PartCount; part++) Find(collider, shape, part);
        }
    }

    private void Find(Collider collider, ColliderShape shape, int part)
    {
        foreach (var (other, otherPart) in collisions.Tree.Query(shape.Box(part)))
        {
            if (ReferenceEquals(other.Object, collider.Object) || !other.HadFirstFrame) continue;
            // Of two listeners, the one that was switched on first finds the pair.
            if (other.Number < collider.Number && Listens(other, Felt | Solid)) continue;
            if (!collisions.Layers.Meet(collider.Object.Layer, other.Object.Layer)) continue;
            var callbacks = collider.IsTrigger || other.IsTrigger ? Felt : Solid;
            if (!Listens(collider, callbacks) && !Listens(other, callbacks)) continue;
            if (callbacks == Solid && (collider.IsLoose || other.IsLoose)) continue;
            if (!collisions.Touch(shape, part, other.Shape, otherPart, out var normal)) continue;
            var point = callbacks == Solid ? ShapeSum.Point(shape, part, other.Shape, otherPart, Vector2.Zero, normal) : default;
            Add(collider, other, point, normal);
        }
    }

    /// <summary>Brings the pairs in order, each once, and lets them remember whom they told before.</summary>
    private void Sort()
    {
        _keys.AsSpan(0, _count).Sort(_contacts.AsSpan(0, _count));
        var kept = 0;
        var before = 0;
        for (var i = 0; i < _count; i++)
        {
            if (kept > 0 && _contacts[kept - 1].Key == _contacts[i].Key) continue;
            ref var contact = ref _contacts[kept++];
            contact = _contacts[i];
            while (before < _countBefore && _before[before].Key < contact.Key) before++;
            if (before == _countBefore || _before[before].Key != contact.Key) continue;
            (contact.ToldA, contact.ToldB) = (_before[before].ToldA, _before[before].ToldB);
            _before[before].Lasts = true;
        }
        _count = kept;
    }

    private void TellEnds()
    {
        for (var i = 0; i < _countBefore; i++)
        {
            var (contact, callback) = (_before[i], _before[i].IsFelt ? Callbacks.ContactEnd : Callbacks.HitEnd);
            if (contact.Lasts) continue;
            // Who was switched off himself has forgotten it all.
            if (contact.ToldA && contact.A.Life == contact.LifeA) Tell(contact.A, contact.B, callback, default);
            if (contact.ToldB && contact.B.Life == contact.LifeB) Tell(contact.B, contact.A, callback, default);
        }
    }

    private void TellOthers()
    {
        for (var i = 0; i < _count; i++)
        {
            ref var contact = ref _contacts[i];
            contact.ToldA = TellOther(contact, contact.A, contact.B, contact.Normal, contact.ToldA);
            contact.ToldB = TellOther(contact, contact.B, contact.A, -contact.Normal, contact.ToldB);
        }
    }

    private static bool TellOther(in Contact contact, Collider to, Collider about, Vector2 normal, bool wasTold)
    {
        if (!contact.IsOn) return wasTold;
        if (contact.IsFelt) Tell(to, about, wasTold ? Callbacks.ContactStay : Callbacks.ContactBegin, default);
        else if (!wasTold) Tell(to, about, Callbacks.HitBegin, new Hit(about, contact.Point, normal, 0));
        return true;
    }

    private static void Tell(Collider to, Collider about, Callbacks callback, in Hit hit)
    {
        if (!Listens(to, callback)) return;
        var isEnd = callback is Callbacks.ContactEnd or Callbacks.HitEnd;
        var number = about.Number;
        var components = to.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if ((component.Overridden & callback) == 0 || component.Stage != ComponentStage.Active || !component.HadFirstFrame) continue;
            // The one before may have switched the other off.
            if (about.Number != number && !isEnd) return;
            try
            {
                switch (callback)
                {
                    case Callbacks.ContactBegin: component.OnContactBegin(about); break;
                    case Callbacks.ContactStay: component.OnContactStay(about); break;
                    case Callbacks.ContactEnd: component.OnContactEnd(about); break;
                    case Callbacks.HitBegin: component.OnHitBegin(hit); break;
                    case Callbacks.HitEnd: component.OnHitEnd(about); break;
                }
            }
            catch (Exception error)
            {
                Log.Error($"{component.GetType().Name} of {component.Object.Path}, {callback}: {error}");
            }
        }
    }

    private static bool Listens(Collider collider, Callbacks callbacks) => (collider.Object.Overridden & callbacks) != 0;
}

/// <summary>Two colliders that touch, the one that was switched on earlier first.</summary>
internal struct Contact(ulong key, Collider a, Collider b, int lifeA, int lifeB, Vector2 point, Vector2 normal)
{
    public readonly ulong Key = key;
    public readonly Collider A = a;
    public readonly Collider B = b;
    public readonly int LifeA = lifeA;
    public readonly int LifeB = lifeB;
    public readonly Vector2 Point = point;

    /// <summary>Leads from B to A.</summary>
    public readonly Vector2 Normal = normal;

    public bool ToldA;
    public bool ToldB;
    public bool Lasts;

    public readonly bool IsFelt => (Key & 1) == 0;

    /// <summary>Both are as they were when it was found.</summary>
    public readonly bool IsOn => A.Number == (int)(Key >> 32) && B.Number == (int)((uint)Key >> 1);
}
