namespace Eightfold;

/// <summary>
/// Limits how many enemies approach and attack a hero at the same time, so that the player has a chance to escape.
/// Attached to the hero. Nothing has to be released: unused slots expire by themselves.
/// </summary>
public sealed class Turns : SceneComponent
{
    /// <summary>Minimum seconds between the starts of two attacks.</summary>
    private const float Apart = 0.5f;

    /// <summary>Seconds without a request after which an enemy loses its slot near the hero.</summary>
    private const float Patience = 1;

    /// <summary>
    /// Number of attacks after which a waiting enemy takes over a slot. The two have to pass each other, so this
    /// shouldn't happen often.
    /// </summary>
    private const int Blows = 8;

    /// <summary>
    /// Number of attacks after which a waiting enemy takes over a slot if it is alone on its side of the hero. It
    /// doesn't have to pass another one there.
    /// </summary>
    private const int Flank = 3;

    /// <summary>Seconds for which an enemy that has lost its slot lets the others pass.</summary>
    private const float Rest = 3;

    /// <summary>Difference in preferred distance from which on an enemy belongs behind another one.</summary>
    private const float Farther = 1.5f;

    /// <summary>Minimum lead towards the hero for an enemy to count as being in front of another one.</summary>
    private const float Ahead = 0.3f;

    private readonly List<EnemyController> _striking = [];
    private readonly List<Place> _places = [];

    /// <summary>Number of attacks since an enemy last took over a slot.</summary>
    private int _blows;
    private EnemyController? _relieved;
    private double _relievedUntil;
    private double _last = double.NegativeInfinity;

    /// <summary>Maximum number of enemies near the hero, and of simultaneous attacks. It rises during the campaign.</summary>
    private static int Most => (DataSceneManager.Instance.TypeLevelMap, DataSceneManager.Instance.MapId, DataSceneManager.Instance.StageId) switch
    {
        (DifficultLevel.Normal, 1, <= 2) => 1,
        (_, >= 4, _) => 3,
        _ => 2,
    };

    public static Turns Of(PlayerController hero) => hero.Object.GetOrAdd<Turns>();

    /// <summary>
    /// Whether an enemy may start a skill now. Not while the hero is stunned, held or on the ground, and only one
    /// ranged attack at a time.
    /// </summary>
    public bool IsFree(EnemySkill skill)
    {
        var hero = Object.Get<PlayerController>()!;
        if (World.Time.Now - _last < Apart || hero.IsReceivedCC || hero.HitReaction.IsDown) return false;
        _striking.RemoveAll(static enemy => enemy.OrNull() is not { Skill: not null, State.IsDead: false });
        return _striking.Count < Most && !(IsShot(skill) && _striking.Exists(static enemy => IsShot(enemy.Skill!)));
    }

    public void Take(EnemyController enemy)
    {
        _last = World.Time.Now;
        _blows++;
        _striking.Add(enemy);
    }

    /// <summary>
    /// Whether an enemy may approach the hero. Takes a slot for it if one is free. After some attacks, another enemy
    /// loses its slot to a waiting one.
    /// </summary>
    public bool HasRoom(EnemyController enemy)
    {
        var now = World.Time.Now;
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy == enemy || _places[i].Enemy.OrNull() is { Skill: not null })
                _places[i] = _places[i] with { Asked = now };
        _places.RemoveAll(static place => place.Enemy.OrNull() is not { State.IsDead: false } || World.Time.Now - place.Asked > Patience);
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy == enemy)
                return true;
        if (_places.Count >= Most)
        {
            var (free, isAlone) = (FindBehind(enemy), IsAlone(enemy));
            if (free < 0 && _blows >= (isAlone ? Flank : Blows) && (free = FindHindmost(isAlone ? -SideOf(enemy) : SideOf(enemy))) >= 0)
                (_blows, _relieved, _relievedUntil) = (0, _places[free].Enemy, now + Rest);
            if (free < 0) return false;
            _places.RemoveAt(free);
        }
        _places.Add(new Place(enemy, now));
        return true;
    }

    /// <summary>
    /// Whether the first of two enemies lets the second pass to the front, because it attacks from further away or has
    /// just lost its slot.
    /// </summary>
    public static bool Passes(EnemyController enemy, EnemyController rival) =>
        rival.IsForemost && enemy.Skill is null
            && (enemy.Keeps > rival.Keeps + Farther || enemy.Target.OrNull()?.Object.Get<Turns>()?.IsRelieved(enemy) == true);

    private bool IsRelieved(EnemyController enemy) => enemy == _relieved && World.Time.Now < _relievedUntil;

    private bool IsAlone(EnemyController enemy)
    {
        foreach (var place in _places)
            if (SideOf(place.Enemy) == SideOf(enemy))
                return false;
        return true;
    }

    private int SideOf(EnemyController enemy) => MathF.Sign(enemy.Position2D.X - Transform.Position.X);

    /// <summary>Returns the slot of an idle enemy that stands further from the hero than this one on the same side, or −1.</summary>
    private int FindBehind(EnemyController enemy)
    {
        var way = enemy.Position2D.X - Transform.Position.X;
        if (IsRelieved(enemy)) return -1;
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy.Skill is null && (_places[i].Enemy.Position2D.X - Transform.Position.X) * MathF.Sign(way) > MathF.Abs(way) + Ahead)
                return i;
        return -1;
    }

    /// <summary>
    /// Returns the slot of the idle enemy that is furthest from the hero on one side, or −1. It has the fewest others
    /// to pass on its way back.
    /// </summary>
    private int FindHindmost(int side)
    {
        var (free, most) = (-1, -1f);
        for (var i = 0; i < _places.Count; i++)
        {
            var away = MathF.Abs(_places[i].Enemy.Position2D.X - Transform.Position.X);
            if (_places[i].Enemy.Skill is null && SideOf(_places[i].Enemy) == side && away > most) (free, most) = (i, away);
        }
        return free;
    }

    private static bool IsShot(EnemySkill skill)
    {
        foreach (var step in skill.Steps)
            foreach (var cue in step.Cues)
                if (cue is Shot or Hazard)
                    return true;
        return false;
    }

    private readonly record struct Place(EnemyController Enemy, double Asked);
}
