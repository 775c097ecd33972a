using System.Numerics;

namespace Eightfold;

/// <summary>Scene to try out heroes and enemies. Updates the hero as the battle does in the game, and has several developer pages.</summary>
public sealed class TrainingScene : SceneComponent
{
    private static readonly int[] HeroIds = [0, 1, 2, 3, 4, 5, 6, 7];

    /// <summary>Seconds between the hero's death and revival.</summary>
    private const float ReviveDelaySeconds = 2.5f;

    private readonly Holes _holes = new();
    private int _heroIndex;

    /// <summary>Whether the hero has just replaced another one, and still has to use the skill that follows each switch.</summary>
    private bool _mustUseSwitchSkill;
    private Routine? _revival;

    /// <summary>Position at which the first hero appears.</summary>
    [FromTemplate] private Transform Entry { get; set; } = null!;
    [FromTemplate] private CameraRig Rig { get; set; } = null!;

    /// <summary>The hero that the player controls.</summary>
    public PlayerController Hero { get; private set; } = null!;

    /// <summary>Replaces the hero by the next one.</summary>
    public void SwitchHero()
    {
        _heroIndex = (_heroIndex + 1) % HeroIds.Length;
        var (position, isLeft) = (Hero.Transform.Position, Hero.State.IsFacingLeft);
        _revival?.Stop();
        Hero.Object.DestroyNow();
        SpawnHero(position);
        Hero.SetFacingLeft(isLeft);
        _mustUseSwitchSkill = true;
    }

    protected override void OnCreated()
    {
        HeroControls.BindKeys();
        SpawnHero(Entry.Position);
    }

    protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

    protected override void OnEveryFrame()
    {
        if (World.Input[HeroControls.Switch].WentDown) SwitchHero();
        Hero.UpdateCharacter();
        if (_mustUseSwitchSkill && Hero.State.IsControlled)
        {
            _mustUseSwitchSkill = false;
            Hero.PlayerActionController.UseSwitchInSkill();
        }
        if (Hero.State.IsDead && _revival is not { IsRunning: true }) _revival = this.InvokeAfter(ReviveDelaySeconds, () => Hero.Revive());
        _holes.HandleFall(Hero);
    }

    private void SpawnHero(Vector3 position)
    {
        Hero = ManagerModeBase.CreateHero(TestHeroes.CreateHero(HeroIds[_heroIndex]), position);
        Hero.EnterBattle();
        Rig.Target = HeroCameraTarget.GetOrCreate(Hero);
    }
}
