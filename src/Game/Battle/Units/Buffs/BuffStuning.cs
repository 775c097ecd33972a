using System.Numerics;

namespace Eightfold;

/// <summary>The mark over a unit that an enemy's skill has dazed. It only shows it.</summary>
public sealed class BuffStuning : Buff
{
    private static readonly Vector3 Above = new(0, 2, 0);

    private SceneObject? _shown;

    public Template? Effect { get; set; }

    protected override void Add(float percent, float bonus) =>
        _shown = SmartPool.Instance.Spawn(Effect, Above, Quaternion.Identity, Control.LinksHelper.TransformPosAnim, worldPositionStays: false);

    protected override void Remove()
    {
        if (_shown != null) SmartPool.Instance.Despawn(_shown!);
        _shown = null;
    }
}
