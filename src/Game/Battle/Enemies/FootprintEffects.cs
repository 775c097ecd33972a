using System.Numerics;

namespace Eightfold;

/// <summary>Leaves effects, such as growing plants, where an enemy walks.</summary>
public sealed class FootprintEffects : SceneComponent
{
    private EnemyController _enemy = null!;
    private float _lastX;

    public string Effect { get; set; } = "";

    /// <summary>Distance between two effects.</summary>
    public float Spacing { get; set; } = 0.4f;

    /// <summary>Minimum and maximum scale of the effects.</summary>
    public Vector2 ScaleRange { get; set; } = new(0.3f, 0.8f);

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var position = _enemy.Position2D;
        if (MathF.Abs(position.X - _lastX) < Spacing || _enemy.State.IsDead || !_enemy.State.IsGrounded || _enemy.IsAppearing) return;
        _lastX = position.X;
        BattleFx.Instance.Play(Effect, position, RandNumber.Random01() < 0.5f).Transform.LocalScale *= RandNumber.Random(ScaleRange.X, ScaleRange.Y);
    }
}
