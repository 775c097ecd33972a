using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A template ready to be copied: objects and components in order, then the members to fill.</summary>
internal sealed class TemplatePlan
{
    private Copy? _scratch;

    public required List<ObjectPlan> Objects { get; init; }
    public required List<ComponentPlan> Components { get; init; }
    public required List<Filling> Fillings { get; init; }

    /// <summary>What has to be there before a scene that uses it starts.</summary>
    public required List<IAsset> Needs { get; init; }

    /// <summary>A copy, built whole but not awake.</summary>
    public SceneObject Build(Transform? parent)
    {
        // Filling a member may create another copy of the same template.
        var copy = Interlocked.Exchange(ref _scratch, null) ?? new Copy(Objects.Count, Components.Count);
        for (var i = 0; i < Objects.Count; i++) copy.Objects[i] = Make(Objects[i], i == 0 ? parent : copy.Objects[Objects[i].Parent].Transform);
        for (var i = 0; i < Components.Count; i++) copy.Components[i] = Add(Components[i], copy.Objects[Components[i].Object]);
        Fill(copy);
        var root = copy.Objects[0];
        copy.Clear();
        _scratch = copy;
        return root;
    }

    private static SceneObject Make(ObjectPlan plan, Transform? parent)
    {
        var transform = plan.Placement.IsUi || parent is UiTransform ? new UiTransform() : new Transform();
        var made = new SceneObject(plan.Name, parent, transform, awake: false) { Tag = plan.Tag };
        if (plan.Layer is { } layer) made.Layer = layer;
        plan.Placement.Apply(transform);
        if (!plan.IsActive) made.ActiveSelf = false;
        return made;
    }

    private static SceneComponent? Add(ComponentPlan plan, SceneObject owner)
    {
        try
        {
            var component = (SceneComponent)Activator.CreateInstance(plan.Type)!;
            owner.Attach(component);
            return component;
        }
        catch (Exception error)
        {
            Log.Error(plan.Place.Name($"{plan.Type.Name} can't be made: {error}"));
            return null;
        }
    }

    private void Fill(Copy copy)
    {
        foreach (var filling in Fillings)
        {
            if (copy.Components[filling.Component] is not { } component) continue;
            try
            {
                filling.Member.Set(component, filling.Value.In(copy));
            }
            catch (Exception error)
            {
                Log.Error(filling.Place.Name($"{filling.Member.Name} can't be set: {error}"));
            }
        }
    }
}

/// <param name="Parent">The number of the object above; the root is 0 and has none.</param>
internal sealed record ObjectPlan(string Name, int Parent, Placement Placement)
{
    public bool IsActive { get; init; } = true;
    public string Tag { get; init; } = "";
    public int? Layer { get; init; }
}

internal sealed record ComponentPlan(int Object, Type Type, Place Place);

/// <summary>One member of one component that gets a value.</summary>
internal sealed record Filling(int Component, Member Member, Value Value, Place Place);

/// <summary>The objects and components of a copy while it is built.</summary>
internal sealed class Copy(int objects, int components)
{
    public SceneObject[] Objects { get; } = new SceneObject[objects];

    public SceneComponent?[] Components { get; } = new SceneComponent?[components];

    public void Clear()
    {
        Array.Clear(Objects);
        Array.Clear(Components);
    }
}
