using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Eightfold;

/// <summary>Object pools of the current scene, one per template. They are destroyed with the scene.</summary>
public sealed class SmartPool : SceneSingleton<SmartPool>
{
    private readonly Dictionary<Template, Pool> _pools = [];

    /// <summary>Creates instances in advance, to avoid a delay during a battle.</summary>
    public void Preload(Template template, int count) => GetPool(template).Fill(count);

    /// <summary>Takes an instance from the pool and activates it. Returns null only if the template is null.</summary>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation) =>
        Spawn(template, position, rotation, Vector3.One);

    /// <inheritdoc cref="Spawn(Template?, Vector3, Quaternion)"/>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Vector3 localScale) =>
        template is null ? null : GetPool(template).Take(position, rotation, localScale);

    /// <summary>Takes an instance from the pool, activates it and attaches it to a parent. Returns null only if the template is null.</summary>
    /// <param name="keepsWorldPosition">Whether position and rotation are in world space, rather than relative to the parent.</param>
    [return: NotNullIfNotNull(nameof(template))]
    public SceneObject? Spawn(Template? template, Vector3 position, Quaternion rotation, Transform? parent, bool keepsWorldPosition = true)
    {
        if (template is null) return null;
        if (parent != null && !keepsWorldPosition) return GetPool(template).TakeLocal(parent, position, rotation);
        var instance = Spawn(template, position, rotation);
        if (parent != null) instance.Transform.SetParent(parent);
        return instance;
    }

    /// <summary>Takes an instance from the pool, activates it and returns its component.</summary>
    public T Spawn<T>(Template template, Vector3 position, Quaternion rotation, Transform? parent = null, bool keepsWorldPosition = true)
        where T : SceneComponent => Spawn(template, position, rotation, parent, keepsWorldPosition).Get<T>()!;

    /// <summary>Returns an instance to its pool. Further calls have no effect. An object that isn't pooled is deactivated.</summary>
    public void Despawn(SceneObject? taken)
    {
        if (taken.OrNull() is not { } instance) return;
        if (instance.Pool is { } pool) pool.Return(instance);
        else instance.ActiveSelf = false;
    }

    /// <summary>Destroys all instances of a template.</summary>
    public void DestroyPool(Template template)
    {
        if (_pools.Remove(template, out var pool)) pool.Clear();
    }

    /// <summary>Returns the instances of a template to the pool, except for those that were attached to another parent.</summary>
    public void ReturnPool(Template template)
    {
        if (_pools.TryGetValue(template, out var pool)) pool.ReturnAll(onlyUnmoved: true);
    }

    /// <summary>Returns all active instances to their pools.</summary>
    public void ReturnPoolAll()
    {
        foreach (var pool in _pools.Values.ToArray()) pool.ReturnAll();
    }

    private Pool GetPool(Template template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = new Pool(template);
        return pool;
    }
}
