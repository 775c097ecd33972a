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
    private const int Blows = 5;

    /// <summary>Somebody has got past another one when he is so much nearer.</summary>
    private const float Past = 1.2f;

    private readonly List<EnemyController> _striking = [];
    private readonly List<Place> _places = [];

    /// <summary>Since somebody came forward.</summary>
    private int _blows;
    private double _last = double.NegativeInfinity;

    /// <summary>So many are close at once, and strike at once. Those who shoot count as one. Heroes learn it by and by.</summary>
    private static int Most => (DataSceneManager.Instance.TypeLevelMap, DataSceneManager.Instance.MapId, DataSceneManager.Instance.StageId) switch
    {
        (DifficultLevel.Normal, 1, <= 2) => 1,
        (_, >= 4, _) => 3,
        _ => 2,
    };

    public static Turns Of(PlayerController hero) => hero.Object.Get<Turns>() ?? hero.Object.Add<Turns>();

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
        if (PlaceOf(enemy) is >= 0 and var place) _places[place] = _places[place] with { Struck = _places[place].Struck + 1 };
    }

    /// <summary>Whether somebody may come close. Now and then one of them makes room for who waits.</summary>
    public bool HasRoom(EnemyController enemy)
    {
        var now = World.Time.Now;
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy == enemy || _places[i].Enemy.OrNull() is { Skill: not null })
                _places[i] = _places[i] with { Asked = now };
        _places.RemoveAll(static place => place.Enemy.OrNull() is not { State.IsDead: false } || World.Time.Now - place.Asked > Patience);
        if (PlaceOf(enemy) is >= 0 and var place) return !GivesWay(place);
        if (_places.Count >= Most)
        {
            // Who has a way of his own, as from the other side, comes before who has to pass somebody.
            var free = _blows < (enemy.IsHeldUp ? Blows + 1 : Blows) ? -1 : FindHindmost();
            if (free < 0) return false;
            _places.RemoveAt(free);
            _blows = 0;
        }
        _places.Add(new Place(enemy, now));
        return true;
    }

    /// <summary>Who has struck often enough lets somebody pass who is held up behind him, and then begins anew.</summary>
    private bool GivesWay(int place)
    {
        var (mine, isWaitedFor) = (_places[place], false);
        if (mine.Struck < Blows) return false;
        for (var i = 0; i < _places.Count; i++)
        {
            var other = _places[i];
            isWaitedFor |= other.Struck == 0 && (mine.GivesWay ? AwayOf(other) > AwayOf(mine) - Past : other.Enemy.IsHeldUp);
        }
        _places[place] = mine with { GivesWay = isWaitedFor, Struck = mine.GivesWay && !isWaitedFor ? 0 : mine.Struck };
        return isWaitedFor;
    }

    /// <summary>Of those who don't strike now: he has the fewest to pass on his way back.</summary>
    private int FindHindmost()
    {
        var (free, most) = (-1, -1f);
        for (var i = 0; i < _places.Count; i++)
        {
            var away = AwayOf(_places[i]);
            if (_places[i].Enemy.Skill is null && away > most) (free, most) = (i, away);
        }
        return free;
    }

    private float AwayOf(Place place) => MathF.Abs(place.Enemy.Position2D.X - Transform.Position.X);

    private int PlaceOf(EnemyController enemy)
    {
        for (var i = 0; i < _places.Count; i++)
            if (_places[i].Enemy == enemy)
                return i;
        return -1;
    }

    private static bool IsShot(EnemySkill skill)
    {
        foreach (var step in skill.Steps)
            foreach (var cue in step.Cues)
                if (cue is Shot or Hazard)
                    return true;
        return false;
    }

    private readonly record struct Place(EnemyController Enemy, double Asked, int Struck = 0, bool GivesWay = false);
}
