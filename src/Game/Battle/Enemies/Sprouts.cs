using System.Numerics;

namespace Eightfold;

/// <summary>Leaves effects, such as growing plants, where an enemy walks.</summary>
public sealed class Sprouts : SceneComponent
{
    private EnemyController _enemy = null!;
    private float _last;

    public string Effect { get; set; } = "";

    /// <summary>Distance between two effects.</summary>
    public float Gap { get; set; } = 0.4f;

    /// <summary>Minimum and maximum scale of the effects.</summary>
    public Vector2 Size { get; set; } = new(0.3f, 0.8f);

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        var place = _enemy.Position2D;
        if (MathF.Abs(place.X - _last) < Gap || _enemy.State.IsDead || !_enemy.State.IsGrounded || _enemy.IsShowTime) return;
        _last = place.X;
        BattleFx.Instance.Play(Effect, place, RandNumber.Random01() < 0.5f).Transform.LocalScale *= RandNumber.Random(Size.X, Size.Y);
    }
}
