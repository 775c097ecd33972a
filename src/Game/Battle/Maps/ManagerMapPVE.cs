using System.Numerics;

namespace Eightfold;

/// <summary>Map of a battle, built from a text map. Its letters define ground, arenas and objects: see <see cref="MapPlan"/>.</summary>
public sealed class ManagerMapPVE : ManagerMapBase
{
    /// <summary>Distance of the invisible boundaries from the walls at both ends, and the width of these walls that the camera shows.</summary>
    private const float BeforeWall = 0.55f, Wall = 0.6f;

    /// <summary>Half the width of a boundary.</summary>
    private static readonly Vector2 HalfEnd = new(0.64f, 0);

    private MapPlan _plan = null!;

    /// <summary>X positions of the inner sides of the walls at both ends.</summary>
    public float MapLeft => _plan.Left;

    /// <inheritdoc cref="MapLeft"/>
    public float MapRight => _plan.Right;

    /// <summary>Area that the camera may show. Walls that can't be reached stay out of view.</summary>
    public (float Left, float Right) Sight => HasOwnEnds ? (MapLeft, MapRight) : (MapLeft - Wall, MapRight + Wall);

    public Vector3 PosStartPlayer => Stand('@', MapLeft + 5);

    /// <summary>Start position of the opponent's hero in duels.</summary>
    public Vector3 HeroAIStartPosition => Stand('%', MapRight - 5);

    /// <summary>Arenas from left to right.</summary>
    public List<ManagerTurnSpawnEnemy> SpawnPoints { get; } = [];

    /// <summary>Background music.</summary>
    public SoundClip? Music { get; set; }

    /// <summary>Template of an arena.</summary>
    [FromTemplate] private Template Zone { get; set; } = null!;

    [FromTemplate] private Template Barrier { get; set; } = null!;

    /// <summary>Template of an invisible boundary.</summary>
    [FromTemplate] private Template End { get; set; } = null!;

    [FromTemplate] private Template Scenery { get; set; } = null!;

    [FromTemplate] private Template HiddenBox { get; set; } = null!;

    private bool HasOwnEnds => _plan.Find('|').Any();

    /// <summary>Objects by their letter in the text map.</summary>
    public Dictionary<char, MapThing> Things { get; } = [];

    /// <summary>Template of what falls from above on this map, such as icicles.</summary>
    public Template? Falling { get; set; }

    /// <summary>Returns the position on the solid ground at an x coordinate, ignoring ledges.</summary>
    public Vector2 OnGround(float x) => _plan.OnGround(x);

    /// <summary>Adds a trap from <c>campaign/traps</c> to an arena.</summary>
    public void SetTrap(string name, int arena)
    {
        if (World.Assets.Template("campaign/traps/" + name) is { } trap && arena < SpawnPoints.Count) trap.Create(SpawnPoints[arena].Transform);
        else Log.Error($"{Name} can't have {name} in arena {arena}");
    }

    /// <summary>Places a hazard at one of the positions that the map marks for this, counted from left to right.</summary>
    public SceneObject SetHazard(Template hazard, int place) => Put(hazard, _plan.Find('+').ElementAt(place)).Object;

    /// <summary>Places a hidden box at one of the positions that the map marks for this.</summary>
    public void HideBox(int number)
    {
        var places = _plan.Find('*').ToList();
        if (places.Count > 0) Put(HiddenBox, places[number % places.Count]);
        else Log.Error($"{Name} has nowhere to hide a box");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _plan = new MapPlan(Object.GetInChildren<Tilemap>()!);
        foreach (var place in _plan.Find('|')) Put(End, place);
        if (!HasOwnEnds)
        {
            Put(End, _plan.OnGround(MapLeft + BeforeWall) - HalfEnd);
            Put(End, _plan.OnGround(MapRight - BeforeWall) + HalfEnd);
        }
        foreach (var (letter, place) in _plan.Things) Put(letter, place);
        foreach (var arena in _plan.Arenas)
        {
            var zone = Put(Zone, _plan.OnGround(arena.Middle)).Object.Get<ManagerTurnSpawnEnemy>()!;
            zone.SetUp(SpawnPoints.Count, arena, _plan);
            SpawnPoints.Add(zone);
            if (arena.IsClosed) zone.Object.Get<BlockageManager>()!.SetUp(zone, [.. arena.Barriers.Select(barrier => Close(arena, barrier))]);
        }
    }

    /// <summary>Arenas without barriers alert each other.</summary>
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Object.Add<GroupAlertHandler>(group => group.SpawnPoints = SpawnPoints.FindAll(zone => !zone.Arena.IsClosed));
    }

    private void Put(char letter, Vector2 place)
    {
        if (!Things.TryGetValue(char.ToLowerInvariant(letter), out var thing))
        {
            Log.Error($"{Name} has nothing called {letter}");
            return;
        }
        var put = Put(thing.Template ?? Scenery, place);
        if (thing.Sprite is { } sprite) put.Object.Get<SpriteRenderer>()!.Sprite = sprite;
        if (char.IsUpper(letter)) put.LocalScale *= new Vector3(-1, 1, 1);
    }

    private BlockageHandler Close(MapArena arena, MapBarrier barrier)
    {
        var blockage = Put(Barrier, barrier.Foot).Object.Get<BlockageHandler>()!;
        blockage.SetUp(barrier, inside: MathF.Sign(arena.Middle - barrier.Foot.X));
        return blockage;
    }

    private Transform Put(Template thing, Vector2 place) => thing.Create(new Vector3(place, 0), Quaternion.Identity, Transform).Transform;

    private Vector3 Stand(char letter, float otherwise)
    {
        var place = _plan.Find(letter).DefaultIfEmpty(_plan.OnGround(otherwise)).First();
        return new Vector3(place.X, place.Y + UnitMovement.Gap, 0);
    }
}

/// <summary>What a letter of the text map stands for: a sprite, or a template.</summary>
public sealed class MapThing
{
    public Sprite? Sprite { get; set; }

    public Template? Template { get; set; }
}
