using System.Numerics;

namespace Eightfold;

/// <summary>Something grows wherever an enemy has set its foot.</summary>
public sealed class Sprouts : SceneComponent
{
    private EnemyController _enemy = null!;
    private float _last;

    public string Effect { get; set; } = "";

    /// <summary>How far from one to the next.</summary>
    public float Gap { get; set; } = 0.4f;

    /// <summary>How large they are: at least, and at most.</summary>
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
