namespace Eightfold.Engine;

/// <summary>A compiled template: objects and components in order of creation, then the members to set.</summary>
internal sealed class TemplatePlan
{
    private InstanceBuffer? _buffer;

    public required List<ObjectPlan> Objects { get; init; }
    public required List<ComponentPlan> Components { get; init; }
    public required List<MemberAssignment> Assignments { get; init; }

    /// <summary>Assets that must be loaded before a scene that uses the template starts.</summary>
    public required List<IAsset> RequiredAssets { get; init; }

    /// <summary>Creates a complete instance without running its callbacks.</summary>
    public SceneObject Instantiate(Transform? parent)
    {
        // Setting a member may create another instance of the same template, which then needs its own buffer.
        var buffer = Interlocked.Exchange(ref _buffer, null) ?? new InstanceBuffer(Objects.Count, Components.Count);
        for (var i = 0; i < Objects.Count; i++)
            buffer.Objects[i] = CreateObject(Objects[i], i == 0 ? parent : buffer.Objects[Objects[i].ParentIndex].Transform);
        for (var i = 0; i < Components.Count; i++) buffer.Components[i] = CreateComponent(Components[i], buffer.Objects[Components[i].ObjectIndex]);
        AssignMembers(buffer);
        var root = buffer.Objects[0];
        buffer.Clear();
        _buffer = buffer;
        return root;
    }

    private static SceneObject CreateObject(ObjectPlan plan, Transform? parent)
    {
        var transform = plan.Placement.IsUi || parent is UiTransform ? new UiTransform() : new Transform();
        var created = new SceneObject(plan.Name, parent, transform, isAwake: false) { Tag = plan.Tag };
        if (plan.Layer is { } layer) created.Layer = layer;
        plan.Placement.Apply(transform);
        if (!plan.IsActive) created.ActiveSelf = false;
        return created;
    }

    private static SceneComponent? CreateComponent(ComponentPlan plan, SceneObject owner)
    {
        try
        {
            var component = (SceneComponent)Activator.CreateInstance(plan.Type)!;
            owner.Attach(component);
            return component;
        }
        catch (Exception error)
        {
            Log.Error(plan.Location.Describe($"{plan.Type.Name} can't be created: {error}"));
            return null;
        }
    }

    private void AssignMembers(InstanceBuffer buffer)
    {
        foreach (var assignment in Assignments)
        {
            if (buffer.Components[assignment.ComponentIndex] is not { } component) continue;
            try
            {
                assignment.Member.Set(component, assignment.Value.Resolve(buffer));
            }
            catch (Exception error)
            {
                Log.Error(assignment.Location.Describe($"{assignment.Member.Name} can't be set: {error}"));
            }
        }
    }
}

/// <param name="ParentIndex">Index of the parent object. The root has index 0 and no parent.</param>
internal sealed record ObjectPlan(string Name, int ParentIndex, Placement Placement)
{
    public bool IsActive { get; init; } = true;
    public string Tag { get; init; } = "";
    public int? Layer { get; init; }
}

internal sealed record ComponentPlan(int ObjectIndex, Type Type, FileLocation Location);

/// <summary>Assignment of a value to a member of a component.</summary>
internal sealed record MemberAssignment(int ComponentIndex, Member Member, Value Value, FileLocation Location);

/// <summary>Objects and components of an instance during its creation.</summary>
internal sealed class InstanceBuffer(int objectCount, int componentCount)
{
    public SceneObject[] Objects { get; } = new SceneObject[objectCount];

    public SceneComponent?[] Components { get; } = new SceneComponent?[componentCount];

    public void Clear()
    {
        Array.Clear(Objects);
        Array.Clear(Components);
    }
}
