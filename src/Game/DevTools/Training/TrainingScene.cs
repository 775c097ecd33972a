using System.Numerics;

namespace Eightfold;

/// <summary>Scene to try out heroes and enemies. Updates the hero as the battle does in the game, and has several developer pages.</summary>
public sealed class TrainingScene : SceneComponent
{
    private static readonly int[] Heroes = [0, 1, 2, 3, 4, 5, 6, 7];

    /// <summary>Seconds between the hero's death and revival.</summary>
    private const float Lying = 2.5f;

    private readonly Holes _holes = new();
    private int _chosen;

    /// <summary>Whether the hero has just been switched in and still has to use the skill for that.</summary>
    private bool _hasSwitched;
    private Routine? _revival;

    [FromTemplate] private Transform Entry { get; set; } = null!;
    [FromTemplate] private CameraRig Rig { get; set; } = null!;

    /// <summary>The hero that the player controls.</summary>
    public PlayerController Hero { get; private set; } = null!;

    /// <summary>Creates a hero from the account's record.</summary>
    public static PlayerController Create(PlayerHero record, Vector3 place)
    {
        var hero = World.Assets.Template($"Player/controller/Char_{record.HeroId}")!.Create(place, Quaternion.Identity).Get<PlayerController>()!;
        hero.LoadDataHero(record);
        hero.UpdateInfo();
        return hero;
    }

    /// <summary>Replaces the hero by the next one.</summary>
    public void SwitchHero()
    {
        _chosen = (_chosen + 1) % Heroes.Length;
        var (place, isLeft) = (Hero.Transform.Position, Hero.State.FlipChar);
        Hero.Object.DestroyNow();
        Enter(place);
        Hero.SetPlayerFlip(isLeft);
        _hasSwitched = true;
    }

    protected override void OnCreated()
    {
        HeroControls.BindKeys();
        Enter(Entry.Position);
    }

    protected override void OnFixedStep() => Hero.FixedUpdateCharacter();

    protected override void OnEveryFrame()
    {
        if (World.Input[HeroControls.Switch].WentDown) SwitchHero();
        Hero.UpdateCharacter();
        if (_hasSwitched && Hero.State.IsControl)
        {
            _hasSwitched = false;
            Hero.PlayerActionController.UseSwitchSkill();
        }
        if (Hero.State.IsDead && _revival is not { IsRunning: true }) _revival = this.StartDelayMethod(Lying, () => Hero.Revive());
        _holes.Watch(Hero);
    }

    private void Enter(Vector3 place)
    {
        Hero = Create(TrainingAccount.Hero(Heroes[_chosen]), place);
        Hero.GamePlayStart();
        Rig.Target = HeroEye.Of(Hero);
    }
}
