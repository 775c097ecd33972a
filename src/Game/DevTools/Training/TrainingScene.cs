using System.Numerics;

namespace Eightfold;

/// <summary>
/// A place to try out heroes and whoever they meet. It drives them as a battle does, and opens the pages for
/// developers.
/// </summary>
public sealed class TrainingScene : SceneComponent
{
    private static readonly int[] Heroes = [0, 1, 2, 3, 4, 5, 6, 7];

    /// <summary>Seconds that he lies before he stands up again.</summary>
    private const float Lying = 2.5f;

    private readonly Holes _holes = new();
    private int _chosen;

    /// <summary>Who comes in for another one comes with a skill, as soon as he stands.</summary>
    private bool _hasSwitched;
    private Routine? _revival;

    [FromTemplate] private Transform Entry { get; set; } = null!;
    [FromTemplate] private CameraRig Rig { get; set; } = null!;

    /// <summary>Who is played now.</summary>
    public PlayerController Hero { get; private set; } = null!;

    /// <summary>Makes a hero of an account's record, ready to be shown.</summary>
    public static PlayerController Create(PlayerHero record, Vector3 place)
    {
        var hero = World.Assets.Template($"Player/controller/Char_{record.HeroId}")!.Create(place, Quaternion.Identity).Get<PlayerController>()!;
        hero.LoadDataHero(record);
        hero.UpdateInfo();
        return hero;
    }

    /// <summary>The next hero takes the place of this one.</summary>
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
