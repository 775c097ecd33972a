using System.Numerics;

namespace Eightfold;

/// <summary>Vuru spins until the duration of the skill is over, or until the player presses jump, dash or switch. A final slash follows.</summary>
public sealed class Char0_Skill3 : BaseSkillActive
{
    /// <summary>Id of the passive that allows Vuru to move while spinning.</summary>
    private const int SkillPassiveMove = 8;

    /// <summary>Id of the passive that lengthens the spin. It adds a sound.</summary>
    private const int SkillPassiveIncreaseTime = 9;

    /// <summary>Maximum tilt to either side, in degrees.</summary>
    private const float Lean = 5;
    private const float Rocking = 10;

    private bool _canMove;
    private bool _isLong;
    private float _left;
    private SceneObject? _look;

    /// <summary>Effect around the hero during the spin.</summary>
    public string Look { get; set; } = "";

    private Transform Figure => Player.LinksHelper.AnimationContainer.Transform;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Look = PrepareEffect(Look);
        _canMove = player.PlayerHero.GetSkillLevel(SkillPassiveMove) > 0;
        _isLong = player.PlayerHero.GetSkillLevel(SkillPassiveIncreaseTime) > 0;
    }

    protected override void Play()
    {
        _left = 0;
        if (_isLong) Player.SoundController.OrNull()?.Play("long_night");
        Begin(Steps[0]);
    }

    protected internal override void CompleteAnimationPlayer(TrackEntry entry)
    {
        if (entry != Entry) return;
        if (entry.Name == Steps[0].Animation) Whirl();
        else if (entry.Name == Steps[2].Animation) FinishSkill();
    }

    protected override void OnEveryFrame()
    {
        if (_left <= 0) return;
        _left -= World.Time.Delta;
        if (_canMove) Go(Player.InputHandler.MoveInput);
        // Tilts from side to side, as a triangle wave.
        var passed = (Duration - _left) * Rocking % (4 * Lean);
        Figure.LocalEuler = new Vector3(0, 0, MathF.Abs(MathF.Abs(passed - Lean) - 2 * Lean) - Lean);
        if (_left > 0 && State.IsSkill && !Player.InputHandler.WantsAway) return;
        Calm();
        Player.InputHandler.IsPatient = true;
        Begin(Steps[2]);
    }

    protected override void FinishSkill()
    {
        Calm();
        Player.InputHandler.IsPatient = false;
        base.FinishSkill();
    }

    private void Whirl()
    {
        _left = Duration;
        Begin(Steps[1], isLoop: true);
        _look = ShowEffect(Look);
        _look.Transform.SetParent(Player.Transform);
    }

    private void Go(float wish)
    {
        Movement.MoveHorizontal(MathF.Sign(wish));
        if (wish != 0) Player.SetPlayerFlip(wish < 0);
    }

    private void Calm()
    {
        _left = 0;
        Figure.LocalEuler = Vector3.Zero;
        Movement.MoveHorizontal(0);
        SmartPool.Instance.Despawn(_look);
        _look = null;
    }
}
