using System.Numerics;

namespace Eightfold;

/// <summary>
/// Keeps the copies of templates that come and go all the time. They belong to their scene and end with it.
/// </summary>
public sealed class SmartPool : SingletonMono<SmartPool>
{
    private readonly Dictionary<Template, Pool> _pools = [];

    /// <summary>Makes copies in advance, so that a battle doesn't stop for it.</summary>
    public void Preload(Template template, int quantify) => Of(template).Fill(quantify);

    /// <summary>An active copy, or null without a template.</summary>
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation) => Spawn(template, position, rotation, Vector3.One);

    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Vector3 localScale) =>
        template is null ? null : Of(template).Take(position, rotation, localScale);

    /// <summary>A copy below a parent.</summary>
    /// <param name="worldPositionStays">Else its position counts from the parent.</param>
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Transform? parent, bool worldPositionStays = true) =>
        throw new NotImplementedException();

    /// <summary>The component of a copy.</summary>
    public T Spawn<T>(Template template, Vector3 position, Quaternion rotation, Transform? parent = null, bool worldPositionStays = true)
        where T : SceneComponent => Spawn(template, position, rotation, parent, worldPositionStays)!.Get<T>()!;

    /// <summary>Takes a copy back; anything else is only switched off.</summary>
    public void Despawn(SceneObject taken)
    {
        if (taken == null) return;
        if (taken.Pool is { } pool) pool.Return(taken);
        else taken.ActiveSelf = false;
    }

    /// <summary>Ends a template's copies.</summary>
    public void DestroyPool(Template template) => throw new NotImplementedException();

    /// <summary>Takes back the copies of a template that weren't given to a parent of their own.</summary>
    public void ReturnPool(Template template) => throw new NotImplementedException();

    /// <summary>Takes back every copy there is.</summary>
    public void ReturnPoolAll() => throw new NotImplementedException();

    private Pool Of(Template template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = new Pool(template);
        return pool;
    }
}
