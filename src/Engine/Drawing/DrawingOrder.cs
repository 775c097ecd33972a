/*
 * Walks the current scene, then the persistent one, depth first, and collects enabled renderers
 * and their sort keys in two parallel arrays. The walk also notes whether the keys came out
 * ascending, which saves the sort. Renderers and HasUi show the state of the last Refresh, so call
 * that first.
 */
namespace Eightfold.Engine;

/// <summary>Active renderers, sorted back to front. Sorted again only when the scene tree or a sort key has changed.</summary>
internal sealed class DrawingOrder
{
    private Renderer[] _renderers = new Renderer[256];
    private ulong[] _keys = new ulong[256];
    private int _count;
    private bool _isInOrder;
    private int _treeVersion = -1;

    public ReadOnlySpan<Renderer> Renderers => _renderers.AsSpan(0, _count);

    /// <summary>Whether any renderer belongs to the user interface.</summary>
    public bool HasUi { get; private set; }

    public void Refresh()
    {
        // Changes to sorting, activity or Enabled are picked up only if they also change the tree
        // version.
        if (_treeVersion == World.Scenes.TreeVersion) return;
        _treeVersion = World.Scenes.TreeVersion;
        var previousCount = _count;
        _count = 0;
        _isInOrder = true;
        HasUi = false;
        Collect(World.Scenes.Current);
        Collect(World.Scenes.Persistent);
        // Drops references beyond the new end, which would keep removed renderers alive.
        if (_count < previousCount) Array.Clear(_renderers, _count, previousCount - _count);
        if (!_isInOrder) Array.Sort(_keys, _renderers, 0, _count);
    }

    private void Collect(Scene scene)
    {
        for (var i = 0; i < scene.Roots.Count; i++) Collect(scene.Roots[i]);
    }

    private void Collect(SceneObject node)
    {
        // An inactive object hides its whole subtree.
        if (!node.IsActive) return;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Renderer { Enabled: true, IsDrawnByHost: false } renderer)
                Add(renderer);
        var transform = node.Transform;
        for (var i = 0; i < transform.ChildCount; i++) Collect(transform.Child(i).Object);
    }

    private void Add(Renderer renderer)
    {
        // Both arrays grow together, because one index serves both.
        if (_count == _keys.Length)
        {
            Array.Resize(ref _keys, _count * 2);
            Array.Resize(ref _renderers, _count * 2);
        }
        // The index in the low bits breaks ties: with equal layer and order, the renderer
        // collected third (index 2) sorts after the second (index 1), although Array.Sort is
        // unstable.
        var key = GetSortKey(renderer.Sorting, _count);
        if (_count > 0 && key < _keys[_count - 1]) _isInOrder = false;
        HasUi |= renderer.LayerBit == 1 << Camera.UiLayer;
        _keys[_count] = key;
        _renderers[_count++] = renderer;
    }

    /// <summary>Sort key: sorting layer, order in the layer, then position in the scene tree.</summary>
    private static ulong GetSortKey((SortingLayer Layer, int Order) sorting, int treeIndex) =>
        (ulong)(byte)(Math.Clamp(sorting.Layer.Number, -128, 127) + 128) << 56
        | (ulong)(uint)(Math.Clamp(sorting.Order, -(1 << 30), (1 << 30) - 1) + (1 << 30)) << 25
        | (uint)treeIndex;
}
