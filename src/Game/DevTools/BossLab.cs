/*
 * Test bench that sets one enemy against a hero, has it perform one ordered action and logs the
 * frame of each hit on the hero. The order is a line of the file named by the BENCH variable,
 * which needs at least one line. OnFirstFrame builds the fight, and the two update methods then
 * drive hero and enemies by hand.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold;

public sealed class BossLab : SceneComponent
{
    /// <summary>
    /// Static, so that it outlasts this object: the next one created takes the following line, and
    /// after the last the first again.
    /// </summary>
    private static int _turn;
    private PlayerController _hero = null!;
    private EnemyController _boss = null!;
    private readonly List<EnemyController> _units = [];
    private string[] _order = [];
    /// <summary>
    /// Counts up to 0 in the 40th frame, when the action starts, so logged hits are timed from
    /// there.
    /// </summary>
    private int _frame = -40;
    private bool _cast;

    protected override void OnFirstFrame()
    {
        var lines = File.ReadAllLines(Environment.GetEnvironmentVariable("BENCH")!);
        _order = lines[_turn++ % lines.Length].Split(' ');
        // kind slot distance [health] [difficulty]
        _hero = TrainingScene.Create(TrainingAccount.Hero(0), new Vector3(0, 1.4f, 0));
        _hero.GamePlayStart();
        _hero.Object.Add<HealAlways>(h => h.Hero = _hero);
        BattleSignals.SpawnEnemy.Listen(this, _units.Add);
        if (_order.Length > 4) DataSceneManager.Instance.TypeLevelMap = DifficultLevel.Normal + int.Parse(_order[4]);
        var distance = float.Parse(_order[2], CultureInfo.InvariantCulture);
        _boss = SmartPool.Instance.Spawn<EnemyController>(Enum.Parse<EnemyIdEnum>(_order[0]).Template(), new Vector3(distance, 1.4f, 0), Quaternion.Identity);
        _boss.InitStatLevel(1);
        _boss.OnSpawn();
        if (_order[1] != "appear")
        {
            _boss.SetShowTime(false);
            _boss.SpineController.ClearTracks();
            _boss.Holds.Clear();
        }
        _boss.SetPlayerFlip(distance > 0);
        _boss.Target = _hero;
        if (_order.Length > 3) _boss.Stat.Health.SetPercent(float.Parse(_order[3], CultureInfo.InvariantCulture));
        _units.Add(_boss);
        BattleSignals.PlayerTakeHit.Listen(this, _ => Log.Warning($"{string.Join(' ', _order)}: hit at {_frame}"));
    }

    protected override void OnFixedStep()
    {
        if (_hero == null) return;
        _hero.FixedUpdateCharacter();
        // Loops by index because an update may spawn enemies, which the listener appends to the
        // list; foreach would throw then.
        for (var i = 0; i < _units.Count; i++) _units[i].FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        if (_hero == null) return;
        _hero.UpdateCharacter();
        _frame++;
        if (_frame >= 0 && !_cast)
        {
            _cast = true;
            switch (_order[1])
            {
                case "appear" or "free": break;
                case "die": _boss.OnDead(default); break;
                case var slot when _boss.GetSkill(int.Parse(slot, CultureInfo.InvariantCulture)) is { } skill: _boss.Cast(skill); break;
                default: Log.Warning($"no skill {_order[1]}"); break;
            }
        }
        for (var i = 0; i < _units.Count; i++)
        {
            _units[i].Target = _hero;
            // Unless the order is "free", the boss is only moved and its own update is skipped.
            // Enemies it has spawned are updated in full.
            if (_order[1] == "free" || _units[i] != _boss) _units[i].UpdateCharacter();
            else _boss.Movement.Move();
        }
    }
}

/// <summary>
/// Refills the hero's health in every frame. Hero has to be set when the component is added.
/// </summary>
public sealed class HealAlways : SceneComponent
{
    public PlayerController Hero { get; set; } = null!;

    protected override void OnEveryFrame() => Hero.RecoveryFullHP();
}
