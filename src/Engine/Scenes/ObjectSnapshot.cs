namespace Eightfold.Engine;

/// <summary>
/// Snapshot of a list of objects, for iterating while callbacks add, move and destroy objects. Nested snapshots share
/// one list as a stack, which avoids allocations.
/// </summary>
internal readonly ref struct ObjectSnapshot
{
    private readonly List<SceneObject> _stack;
    private readonly int _start;

    public ObjectSnapshot(List<SceneObject> stack, Transform parent)
    {
        (_stack, _start, Count) = (stack, stack.Count, parent.ChildCount);
        for (var i = 0; i < Count; i++) stack.Add(parent.Child(i).Object);
    }

    public ObjectSnapshot(List<SceneObject> stack, List<SceneObject> objects)
    {
        (_stack, _start, Count) = (stack, stack.Count, objects.Count);
        stack.AddRange(objects);
    }

    public int Count { get; }

    public SceneObject this[int index] => _stack[_start + index];

    public void Dispose() => _stack.RemoveRange(_start, Count);
}
