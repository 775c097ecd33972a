using nkast.Aether.Physics2D.Collision;

namespace Eightfold.Engine;

/// <summary>
/// The colliders that are switched on, by place. Who moves only says so; the tree catches up when it is asked.
/// </summary>
internal sealed class ColliderTree
{
    private readonly DynamicTree<Leaf> _tree = new();
    private readonly List<Collider> _active = [];
    private readonly List<Collider> _waiting = [];
    private readonly BroadPhaseQueryCallback _find;
    private Leaf[] _found = new Leaf[64];
    private int _foundCount;
    private int _lastNumber;

    public ColliderTree() => _find = leaf =>
    {
        if (_foundCount == _found.Length) Array.Resize(ref _found, _foundCount * 2);
        _found[_foundCount++] = _tree.GetUserData(leaf);
        return true;
    };

    /// <summary>In no order.</summary>
    public List<Collider> Active => _active;

    public void Add(Collider collider)
    {
        collider.Number = ++_lastNumber;
        collider.Place = _active.Count;
        _active.Add(collider);
        if (!collider.IsWaiting) Await(collider);
    }

    public void Remove(Collider collider)
    {
        if (collider.Number == 0) return;
        var last = _active[^1];
        _active[collider.Place] = last;
        last.Place = collider.Place;
        _active.RemoveAt(_active.Count - 1);
        collider.Number = 0;
        while (collider.LeafCount > 0) Drop(collider.Leaves[--collider.LeafCount]);
    }

    /// <summary>Notes a collider that moved or changed its form.</summary>
    public void Await(Collider collider)
    {
        collider.IsWaiting = true;
        _waiting.Add(collider);
    }

    /// <summary>All parts whose boxes may reach into an area. They are good until the next call.</summary>
    public ReadOnlySpan<Leaf> Query(Area area)
    {
        CatchUp();
        _foundCount = 0;
        var box = new AABB(area.Min.ToAether(), area.Max.ToAether());
        _tree.Query(_find, ref box);
        return _found.AsSpan(0, _foundCount);
    }

    private void CatchUp()
    {
        foreach (var collider in _waiting)
        {
            collider.IsWaiting = false;
            if (collider.Number != 0) Place(collider);
        }
        _waiting.Clear();
    }

    private void Place(Collider collider)
    {
        var shape = collider.Shape;
        while (collider.LeafCount > shape.PartCount) Drop(collider.Leaves[--collider.LeafCount]);
        if (collider.Leaves.Length < shape.PartCount) Array.Resize(ref collider.Leaves, shape.PartCount);
        for (var i = 0; i < shape.PartCount; i++)
        {
            ref readonly var part = ref shape.Part(i);
            var box = new AABB((shape.Origin + part.Min).ToAether(), (shape.Origin + part.Max).ToAether());
            if (i < collider.LeafCount)
            {
                _tree.MoveProxy(collider.Leaves[i], ref box, default);
                continue;
            }
            collider.Leaves[collider.LeafCount++] = _tree.AddProxy(ref box);
            _tree.SetUserData(collider.Leaves[i], new Leaf(collider, i));
        }
    }

    private void Drop(int leaf)
    {
        _tree.SetUserData(leaf, default);
        _tree.RemoveProxy(leaf);
    }

    internal readonly record struct Leaf(Collider Collider, int Part);
}
