using System.Numerics;

namespace Eightfold;

/// <summary>Fills the drop-down list on this object with projectile and hazard attacks, and has the hero perform the selected one.</summary>
public sealed class TrainingAttacks : SceneComponent
{
    private readonly List<EnemyController> _enemies = [];

    [FromTemplate] private TrainingScene Training { get; set; } = null!;

    public List<AttackStep> Steps { get; } = [];

    /// <summary>Performs the attack with this index in <see cref="Steps"/> against the nearest enemy.</summary>
    public void Fire(int stepIndex)
    {
        var hero = Training.Hero;
        _enemies.Clear();
        World.Scenes.FindAll(_enemies);
        var nearest = _enemies.FindAll(static enemy => enemy.CanLoseHealth).MinBy(enemy => Vector2.Distance(enemy.Middle, hero.Middle));
        new AttackRunner(hero, hero.PlayerActionController.Attack) { Target = nearest, Source = DamageSource.Skill }.PlayStep(Steps[stepIndex], 0);
    }

    protected override void OnFirstFrame() => Object.Get<DropDown>()!.Options = [.. Steps.Select(static step => GetTitle(step.Actions[0]))];

    protected override void OnEveryFrame()
    {
        if (World.Input.WentDown(Key.F5)) Fire(Object.Get<DropDown>()!.SelectedIndex);
    }

    private static string GetTitle(AttackAction action) => Path.GetFileName(action is Shot shot ? shot.ProjectileTemplate : ((Hazard)action).Effect);
}
