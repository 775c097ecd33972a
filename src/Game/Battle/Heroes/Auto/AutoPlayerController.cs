namespace Eightfold;

/// <summary>
/// Fights for a player who has switched that on: his hero looks for the next enemy, strikes and uses his skills. What
/// the player does himself comes first.
/// </summary>
public sealed class AutoPlayerController(PlayerController player) : IPlayerAIController
{
    /// <summary>Whoever is further away is reached by a dash.</summary>
    private const float Far = 6;

    /// <summary>Skills aren't wasted on who is further away.</summary>
    private const float SkillReach = 3;

    /// <summary>Whoever is so much higher up is struck out of a jump; to whom is so much lower he runs off his ledge.</summary>
    private const float Above = 1.6f;

    /// <summary>He strikes when he is as high as he gets, or this many seconds before.</summary>
    private const float NearTop = 0.1f;

    private readonly PlayerEyes _eyes = new(player);

    /// <summary>He walks and strikes by himself.</summary>
    public bool IsAutoAttack { get; set; }

    /// <summary>He uses his skills as soon as they are ready.</summary>
    public bool IsAutoSkill { get; set; }

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; } = SkillInput.None;

    /// <summary>As the player has set the switches of the battle screen.</summary>
    public void CheckAutoPlayer() =>
        (IsAutoAttack, IsAutoSkill) = (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill);

    /// <summary>Decides what he does in this frame.</summary>
    public void Update()
    {
        (MoveInput, IsAttack, IsJump, SkillInput) = (0, false, false, SkillInput.None);
        if (!IsAutoAttack && !IsAutoSkill || ManagerModeBase.Instance is not { IsFinishGame: false } battle) return;
        if (_eyes.FindEnemy(battle!.Enemies) is { } enemy) Fight(enemy!);
        else if (IsAutoAttack && battle.IsWayFree) Run(1);
    }

    private void Fight(EnemyController enemy)
    {
        var way = enemy.Position2D - player.Position2D;
        var (distance, side) = (MathF.Abs(way.X), way.X < 0 ? -1 : 1);
        if (IsAutoSkill && distance < SkillReach && way.Y < Above && ReadySkill() is var skill and not SkillInput.None)
        {
            player.LookAtTarget(enemy);
            SkillInput = skill;
        }
        else if (!IsAutoAttack) return;
        else if (distance > player.RangeAttack) Approach(distance, side);
        else if (way.Y < -Above && player.State.IsGrounded) Run(player.State.FlipChar ? -1 : 1);
        else if (distance < player.InnerRangeAttack && _eyes.HasRoom(-side)) Run(-side);
        else Strike(enemy, way.Y);
    }

    private void Approach(float distance, int side)
    {
        Run(side);
        if (distance > Far && player.State.FlipChar == side < 0 && player.PlayerActionController.Dash.CanDash) SkillInput = SkillInput.Dash;
    }

    private void Strike(EnemyController enemy, float height)
    {
        player.LookAtTarget(enemy);
        if (height > Above && player.State.IsGrounded) IsJump = true;
        else IsAttack = player.Movement.GetWillBeTopPositionyTime() < NearTop;
    }

    private void Run(int side)
    {
        MoveInput = side;
        IsJump = player.State.IsGrounded && _eyes.SeesStep(side);
    }

    /// <summary>The strongest comes first.</summary>
    private SkillInput ReadySkill()
    {
        for (var skill = SkillInput.Skill4; skill >= SkillInput.Skill1; skill--)
            if (player.SkillController.CanUseSkill((int)skill))
                return skill;
        return SkillInput.None;
    }
}
