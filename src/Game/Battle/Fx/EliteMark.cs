using System.Numerics;

namespace Eightfold;

/// <summary>An elite is known from afar: by the fire in which it stands and by its name.</summary>
public sealed class EliteMark : SceneComponent
{
    private EnemyController? _enemy;

    /// <summary>The fire, drawn for somebody two units high.</summary>
    [FromTemplate] private Transform Fire { get; set; } = null!;

    [FromTemplate] private SceneObject Plate { get; set; } = null!;
    [FromTemplate] private WorldText EnemyName { get; set; } = null!;

    public void Follow(EnemyController enemy)
    {
        _enemy = enemy;
        EnemyName.Content = Loaders.EnemyInfoConfig.Get()!.GetEnemyName(enemy.Id);
        Fire.LocalScale = new Vector3(Math.Clamp((enemy.Head.Y - enemy.Position2D.Y) / 2, 0.7f, 2.5f));
        OnLateFrame();
    }

    protected override void OnLateFrame()
    {
        if (_enemy.OrNull() is not { State.IsDead: false } enemy || !enemy.Object.IsActive)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        Transform.Place(enemy.Transform.DrawnPosition);
        // Who still digs himself out has no name yet.
        Plate.ActiveSelf = !enemy.IsShowTime;
        Plate.Transform.LocalPosition = new Vector3(0, enemy.Head.Y - enemy.Position2D.Y + 0.55f, 0);
    }
}
