namespace Eightfold;

/// <summary>
/// Who may go for a hero now; it hangs on him. So that he has a way out, only few are near him, few strike at a time and
/// never two in the same moment. Nobody has to give anything back: who does nothing more has no turn.
/// </summary>
public sealed class Turns : SceneComponent
{
    /// <summary>Seconds from one beginning to the next.</summary>
    private const float Apart = 0.5f;

    /// <summary>Who hasn't asked for so many seconds has something else in mind.</summary>
    private const float Patience = 1;

    /// <summary>After so many another one comes forward: they pass each other seldom.</summary>
    private const int Blows = 8;

    /// <summary>The same if nobody is near him on his side: he has to pass nobody.</summary>
    private const int Flank = 3;

    /// <summary>Seconds for which who made room lets the other one be.</summary>
    private const float Rest = 3;

    /// <summary>Who keeps so much farther from their foe belongs behind another one.</summary>
    private const float Farther = 1.5f;

    /// <summary>Who is so much nearer stands before another one.</summary>
    private const float Ahead = 0.3f;

    private readonly List<EnemyController> _striking = [];
    private readonly List<Place> _places = [];

    /// <summary>Since somebody came forward.</summary>
    private int _blows;
    private EnemyController? _relieved;
    private double _relievedUntil;
    private double _last = double.NegativeInfinity;

    /// <summary>So many are close at once, and strike at once. Those who shoot count as one. Heroes learn it by and by.</summary>
    private static int Most => (DataSceneManager.Instance.TypeLevelMap, DataSceneManager.Instance.MapId, DataSceneManager.Instance.StageId) switch
    {
        (DifficultLevel.Normal, 1, <= 2) => 1,
        (_, >= 4, _) => 3,
        _ => 2,
    };

    public static Turns Of(PlayerController hero) => hero.Object.GetOrAdd<Turns>();

    /// <summary>Whether somebody may begin. Who is held or lies on the ground is left alone.</summary>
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

    /// <summary>Whether somebody may come close. Now and then one of them makes room for who waits.</summary>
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

    /// <summary>Whether one of two who fight the same hero goes back through the other one, who comes forward: he shoots, or has had his turn.</summary>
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

    /// <summary>Who would have to get past this one leaves it his place.</summary>
    private int FindBehind(EnemyController enemy)
    {
        var way = enemy.Position2D.X - Transform.Position.X;
        if (IsRelieved(enemy)) return -1;
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy.Skill is null && (_places[i].Enemy.Position2D.X - Transform.Position.X) * MathF.Sign(way) > MathF.Abs(way) + Ahead)
                return i;
        return -1;
    }

    /// <summary>Of those who don't strike now: he has the fewest to pass on his way back.</summary>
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
