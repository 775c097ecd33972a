/*
 * Keeps one leaf per convex part in a dynamic tree, plus a flat list of the active colliders.
 * Adding or moving a collider only puts it in a queue; Query empties that queue before it
 * searches, so several moves between two queries cost one update. Removal takes effect on the
 * leaves at once, but leaves a queued collider in the queue.
 */
using nkast.Aether.Physics2D.Collision;

namespace Eightfold.Engine;

/// <summary>Spatial index of the active colliders. Moved colliders are only queued; the tree is updated by the next query.</summary>
internal sealed class ColliderTree
{
    private readonly DynamicTree<ColliderPart> _tree = new();
    private readonly List<Collider> _active = [];
    private readonly List<Collider> _queued = [];
    private readonly BroadPhaseQueryCallback _collectFound;
    /// <summary>
    /// Shared by all queries and only grown, which is why a result is overwritten by the next one.
    /// </summary>
    private ColliderPart[] _found = new ColliderPart[64];
    private int _foundCount;
    private int _lastActivationNumber;

    public ColliderTree() => _collectFound = leafId =>
    {
        if (_foundCount == _found.Length) Array.Resize(ref _found, _foundCount * 2);
        _found[_foundCount++] = _tree.GetUserData(leafId);
        return true;
    };

    /// <summary>All active colliders, in no particular order.</summary>
    public List<Collider> Active => _active;

    public void Add(Collider collider)
    {
        // Counting starts at 1, since 0 marks an inactive collider.
        collider.ActivationNumber = ++_lastActivationNumber;
        collider.ActiveIndex = _active.Count;
        _active.Add(collider);
        // A collider that was removed and added again before an update is still queued, and must
        // not be queued twice.
        if (!collider.IsInUpdateQueue) Enqueue(collider);
    }

    public void Remove(Collider collider)
    {
        if (collider.ActivationNumber == 0) return;
        // The last collider fills the gap, so removal needs no shifting but changes the order. Its
        // ActiveIndex has to follow it.
        var last = _active[^1];
        _active[collider.ActiveIndex] = last;
        last.ActiveIndex = collider.ActiveIndex;
        _active.RemoveAt(_active.Count - 1);
        collider.ActivationNumber = 0;
        while (collider.LeafCount > 0) RemoveLeaf(collider.LeafIds[--collider.LeafCount]);
    }

    /// <summary>Queues a collider that has moved or changed its shape.</summary>
    public void Enqueue(Collider collider)
    {
        collider.IsInUpdateQueue = true;
        _queued.Add(collider);
    }

    /// <summary>Returns all parts whose bounding boxes may overlap an area. The result is only valid until the next query.</summary>
    public ReadOnlySpan<ColliderPart> Query(Area area)
    {
        Update();
        _foundCount = 0;
        var box = new AABB(area.Min.ToAether(), area.Max.ToAether());
        _tree.Query(_collectFound, ref box);
        return _found.AsSpan(0, _foundCount);
    }

    private void Update()
    {
        foreach (var collider in _queued)
        {
            // Reset even for inactive colliders, or they could not be queued again later.
            collider.IsInUpdateQueue = false;
            if (collider.ActivationNumber != 0) UpdateLeaves(collider);
        }
        _queued.Clear();
    }

    private void UpdateLeaves(Collider collider)
    {
        // Reading Shape rebuilds it first if it is outdated.
        var shape = collider.Shape;
        while (collider.LeafCount > shape.PartCount) RemoveLeaf(collider.LeafIds[--collider.LeafCount]);
        if (collider.LeafIds.Length < shape.PartCount) Array.Resize(ref collider.LeafIds, shape.PartCount);
        for (var i = 0; i < shape.PartCount; i++)
        {
            ref readonly var part = ref shape.Part(i);
            var box = new AABB((shape.Origin + part.Min).ToAether(), (shape.Origin + part.Max).ToAether());
            // Leaf i belongs to part i, so a moved leaf keeps its user data. Going from 2 parts to
            // 3 moves two leaves and adds one.
            if (i < collider.LeafCount)
            {
                _tree.MoveProxy(collider.LeafIds[i], ref box, default);
                continue;
            }
            collider.LeafIds[collider.LeafCount++] = _tree.AddProxy(ref box);
            _tree.SetUserData(collider.LeafIds[i], new ColliderPart(collider, i));
        }
    }

    private void RemoveLeaf(int leafId)
    {
        _tree.SetUserData(leafId, default);
        _tree.RemoveProxy(leafId);
    }

    internal readonly record struct ColliderPart(Collider Collider, int PartIndex);
}
