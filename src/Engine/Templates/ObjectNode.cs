namespace Eightfold.Engine;

/// <summary>An object of a template during compilation. Indices are in depth-first order, so parents precede their descendants.</summary>
internal sealed class ObjectNode(TemplateElement element, int index, ObjectNode? parent)
{
    public TemplateElement Element { get; } = element;

    public int Index { get; } = index;

    public ObjectNode? Parent { get; } = parent;

    public string Name { get; } = element.Find("name")?.Text ?? "object";

    public List<ObjectNode> Children { get; } = [];

    public Placement Placement { get; } = new();

    /// <summary>Indices and types of the object's components.</summary>
    public List<(int Index, Type Type)> Components { get; } = [];

    /// <summary>Index of the component that is assignable to a type, or −1.</summary>
    public int FindComponentIndex(Type type) =>
        Components.FindIndex(component => type.IsAssignableFrom(component.Type)) is var i and >= 0 ? Components[i].Index : -1;

    /// <summary>Finds the nearest descendant that has the name and satisfies the predicate.</summary>
    public ObjectNode? FindBelow(string name, Func<ObjectNode, bool> predicate)
    {
        var level = Children;
        while (level.Count > 0)
        {
            if (level.Find(child => Member.ToCamelCase(child.Name) == Member.ToCamelCase(name) && predicate(child)) is { } found) return found;
            level = level.SelectMany(child => child.Children).ToList();
        }
        return null;
    }

    /// <summary>
    /// Resolves a path: "." is this object, ".." its parent. A name is searched among the descendants, then among those
    /// of each ancestor in turn. "name/child" continues from there, and "name/*" returns all children.
    /// </summary>
    public List<ObjectNode> ResolvePath(string path, Func<ObjectNode, bool> predicate)
    {
        var steps = path.Split('/');
        if (steps[0] is "." or "..") return Descend(this, steps, predicate);
        for (var node = this; node is not null; node = node.Parent)
            if (node.FindBelow(steps[0], start => steps.Length > 1 || predicate(start)) is { } start
                && Descend(start, steps[1..], predicate) is { Count: > 0 } found)
                return found;
        return [];
    }

    private static List<ObjectNode> Descend(ObjectNode node, string[] steps, Func<ObjectNode, bool> predicate)
    {
        foreach (var step in steps)
        {
            if (step == "*") return node.Children.FindAll(child => predicate(child));
            var next = step switch
            {
                "." => node,
                ".." => node.Parent,
                _ => node.Children.Find(child => child.Name == step),
            };
            if (next is null) return [];
            node = next;
        }
        return predicate(node) ? [node] : [];
    }
}
