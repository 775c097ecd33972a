using System.Diagnostics.CodeAnalysis;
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

    /// <summary>An active copy; null only without a template.</summary>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation) =>
        Spawn(template, position, rotation, Vector3.One);

    /// <inheritdoc cref="Spawn(Template?, Vector3, Quaternion)"/>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Vector3 localScale) =>
        template is null ? null : Of(template).Take(position, rotation, localScale);

    /// <summary>An active copy below a parent; null only without a template.</summary>
    /// <param name="worldPositionStays">The pose is one of the world, not of the parent's space.</param>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Transform? parent, bool worldPositionStays = true)
    {
        if (template is null) return null;
        if (parent != null && !worldPositionStays) return Of(template).TakeWithin(parent, position, rotation);
        var copy = Spawn(template, position, rotation);
        if (parent != null) copy.Transform.SetParent(parent);
        return copy;
    }

    /// <summary>The component of an active copy.</summary>
    public T Spawn<T>(Template template, Vector3 position, Quaternion rotation, Transform? parent = null, bool worldPositionStays = true)
        where T : SceneComponent => Spawn(template, position, rotation, parent, worldPositionStays).Get<T>()!;

    /// <summary>Takes a copy back, once however often it is called; what comes from no pool is only switched off.</summary>
    public void Despawn(SceneObject? taken)
    {
        if (taken.OrNull() is not { } copy) return;
        if (copy.Pool is { } pool) pool.Return(copy);
        else copy.ActiveSelf = false;
    }

    /// <summary>Ends the copies of a template.</summary>
    public void DestroyPool(Template template)
    {
        if (_pools.Remove(template, out var pool)) pool.Clear();
    }

    /// <summary>Takes back the copies of a template, but for those that were given to a parent.</summary>
    public void ReturnPool(Template template)
    {
        if (_pools.TryGetValue(template, out var pool)) pool.ReturnAll(keepMoved: true);
    }

    /// <summary>Takes back every copy that is active.</summary>
    public void ReturnPoolAll()
    {
        foreach (var pool in _pools.Values.ToArray()) pool.ReturnAll();
    }

    private Pool Of(Template template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = new Pool(template);
        return pool;
    }
}
