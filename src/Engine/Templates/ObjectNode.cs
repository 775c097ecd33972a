namespace Eightfold.Engine;

/// <summary>An object of a template while it is compiled. Numbers run from the root downwards, so what lies below it follows it.</summary>
internal sealed class ObjectNode(Element element, int index, ObjectNode? parent)
{
    public Element Element { get; } = element;

    public int Index { get; } = index;

    public ObjectNode? Parent { get; } = parent;

    public string Name { get; } = element.Find("name")?.Text ?? "object";

    public List<ObjectNode> Children { get; } = [];

    public Placement Placement { get; } = new();

    /// <summary>Numbers and types of its components.</summary>
    public List<(int Index, Type Type)> Components { get; } = [];

    /// <summary>The component that can stand for this type, or −1.</summary>
    public int Find(Type type) => Components.FindIndex(own => type.IsAssignableFrom(own.Type)) is var at and >= 0 ? Components[at].Index : -1;

    /// <summary>The highest object below this one that has the name and passes the test.</summary>
    public ObjectNode? Below(string name, Func<ObjectNode, bool> fits)
    {
        var level = Children;
        while (level.Count > 0)
        {
            if (level.Find(child => Member.Key(child.Name) == Member.Key(name) && fits(child)) is { } found) return found;
            level = level.SelectMany(child => child.Children).ToList();
        }
        return null;
    }

    /// <summary>
    /// What a path leads to: "." is the object, ".." the one above. A name is looked for below, then below each parent in
    /// turn; "name/child" goes down from there and "name/*" stands for all children.
    /// </summary>
    public List<ObjectNode> Follow(string path, Func<ObjectNode, bool> fits)
    {
        var steps = path.Split('/');
        if (steps[0] is "." or "..") return Down(this, steps, fits);
        for (var at = this; at is not null; at = at.Parent)
            if (at.Below(steps[0], start => steps.Length > 1 || fits(start)) is { } start && Down(start, steps[1..], fits) is { Count: > 0 } found)
                return found;
        return [];
    }

    private static List<ObjectNode> Down(ObjectNode at, string[] steps, Func<ObjectNode, bool> fits)
    {
        foreach (var step in steps)
        {
            if (step == "*") return at.Children.FindAll(child => fits(child));
            var next = step switch
            {
                "." => at,
                ".." => at.Parent,
                _ => at.Children.Find(child => child.Name == step),
            };
            if (next is null) return [];
            at = next;
        }
        return fits(at) ? [at] : [];
    }
}
