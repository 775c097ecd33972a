using System.Numerics;

namespace Eightfold;

/// <summary>The mark over a unit that an enemy's skill has dazed. It only shows it.</summary>
public sealed class BuffStuning : Buff
{
    private static readonly Vector3 Above = new(0, 2, 0);

    public AnimatorEffect Effect { get; set; } = new();

    protected override void Add(float percent, float bonus) => Effect.Play(Control.LinksHelper.TransformPosAnim, Above);

    protected override void Remove() => Effect.Disable();
}
