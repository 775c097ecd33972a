using System.Numerics;

namespace Eightfold;

/// <summary>Map of a battle, built from a text map. Its letters define ground, arenas and objects: see <see cref="MapLayout"/>.</summary>
public sealed class BattleMap : BattleMapBase
{
    /// <summary>Distance between an invisible boundary and the wall beside it, and the width of this wall that the camera shows.</summary>
    private const float BoundaryDistance = 0.55f, VisibleWallWidth = 0.6f;

    /// <summary>Maximum height difference between a slope and the upper edge of its cell.</summary>
    private const float MaxSlopeHeight = 1.3f;

    /// <summary>Height of the visible ground below the lowest point of the map. The HUD covers it.</summary>
    private const float VisibleGroundHeight = 2.28f;

    /// <summary>Half the width of a boundary.</summary>
    private static readonly Vector2 HalfBoundaryWidth = new(0.64f, 0);

    private MapLayout _layout = null!;

    /// <summary>X positions of the inner sides of the walls at both ends.</summary>
    public float MapLeft => _layout.Left;

    /// <inheritdoc cref="MapLeft"/>
    public float MapRight => _layout.Right;

    /// <summary>X positions of the inner sides of the invisible boundaries at both ends.</summary>
    public (float Left, float Right) Bounds { get; private set; }

    /// <summary>Area that the camera may show. Walls that can't be reached stay out of view.</summary>
    public (float Left, float Right) CameraRange => HasOwnBoundaries ? (MapLeft, MapRight) : (MapLeft - VisibleWallWidth, MapRight + VisibleWallWidth);

    /// <summary>Lower bound of the area that the camera has to show, so that the HUD doesn't cover units in a hollow.</summary>
    public float CameraBottom => _layout.LowestGround - VisibleGroundHeight;

    public Vector3 PlayerStartPosition => FindPosition('@', MapLeft + 5);

    /// <summary>Start position of the opponent's hero in duels.</summary>
    public Vector3 OpponentStartPosition => FindPosition('%', MapRight - 5);

    /// <summary>Arenas from left to right.</summary>
    public List<ArenaController> Arenas { get; } = [];

    /// <summary>Background music.</summary>
    public SoundClip? Music { get; set; }

    /// <summary>Template of an arena.</summary>
    [FromTemplate] private Template Zone { get; set; } = null!;

    /// <summary>Template of a barrier that closes an arena.</summary>
    [FromTemplate] private Template Barrier { get; set; } = null!;

    /// <summary>Template of an invisible boundary.</summary>
    [FromTemplate] private Template Boundary { get; set; } = null!;

    /// <summary>Template for map objects that consist only of a sprite.</summary>
    [FromTemplate] private Template Scenery { get; set; } = null!;

    [FromTemplate] private Template HiddenBox { get; set; } = null!;

    private bool HasOwnBoundaries => _layout.Find('|').Any();

    /// <summary>Sprites and templates by their letter in the text map.</summary>
    public Dictionary<char, MapObject> MapObjects { get; } = [];

    /// <summary>Template of the hazard that falls from above on this map, such as icicles.</summary>
    public Template? FallingHazard { get; set; }

    /// <summary>Returns the position on the solid ground at an x coordinate, ignoring ledges. Over a hole, returns the top of the map.</summary>
    public Vector2 GroundAt(float x)
    {
        // On a slope, this is the upper edge of the cell.
        var position = _layout.GroundAt(x);
        return Terrain.FindGround(position + new Vector2(0, UnitMovement.SkinWidth), out var ground, MaxSlopeHeight) ? ground.Point : position;
    }

    /// <summary>Adds a trap from <c>campaign/traps</c> to an arena.</summary>
    /// <param name="arenaIndex">Index of the arena, from left to right.</param>
    public void PlaceTrap(string name, int arenaIndex)
    {
        if (World.Assets.Template("campaign/traps/" + name) is { } trap && arenaIndex < Arenas.Count) trap.Create(Arenas[arenaIndex].Transform);
        else Log.Error($"{Name} can't place {name} in arena {arenaIndex}");
    }

    /// <summary>Places a hazard at one of the positions marked by a plus sign in the text map, counted from left to right.</summary>
    public SceneObject PlaceHazard(Template hazard, int positionIndex) => PlaceObject(hazard, _layout.Find('+').ElementAt(positionIndex)).Object;

    /// <summary>Places a hidden box at one of the positions marked by an asterisk in the text map.</summary>
    public void PlaceHiddenBox(int index)
    {
        var positions = _layout.Find('*').ToList();
        if (positions.Count > 0) PlaceObject(HiddenBox, positions[index % positions.Count]);
        else Log.Error($"{Name} has no free position for a hidden chest");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _layout = new MapLayout(Object.GetInChildren<Tilemap>()!);
        var (leftBoundary, rightBoundary) = _layout.Find('|').ToList() is [var first, .., var last] ? (first, last)
            : (_layout.GroundAt(MapLeft + BoundaryDistance) - HalfBoundaryWidth, _layout.GroundAt(MapRight - BoundaryDistance) + HalfBoundaryWidth);
        PlaceObject(Boundary, leftBoundary);
        PlaceObject(Boundary, rightBoundary);
        Bounds = ((leftBoundary + HalfBoundaryWidth).X, (rightBoundary - HalfBoundaryWidth).X);
        foreach (var (letter, position) in _layout.Objects) PlaceObject(letter, position);
        foreach (var arena in _layout.Arenas)
        {
            var arenaController = PlaceObject(Zone, _layout.GroundAt(arena.Middle)).Object.Get<ArenaController>()!;
            arenaController.SetUp(Arenas.Count, arena, _layout);
            Arenas.Add(arenaController);
            if (arena.IsClosed)
                arenaController.Object.Get<ArenaBarriers>()!.SetUp(arenaController, [.. arena.Barriers.Select(barrier => CreateBarrier(arena, barrier))]);
        }
    }

    /// <summary>Connects the arenas without barriers, so that their enemies alert each other.</summary>
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Object.Add<GroupAlertHandler>(group => group.Arenas = Arenas.FindAll(arenaController => !arenaController.Arena.IsClosed));
    }

    private void PlaceObject(char letter, Vector2 position)
    {
        if (!MapObjects.TryGetValue(char.ToLowerInvariant(letter), out var mapObject))
        {
            Log.Error($"{Name} doesn't define the letter {letter}");
            return;
        }
        var placed = PlaceObject(mapObject.Template ?? Scenery, position);
        if (mapObject.Sprite is { } sprite) placed.Object.Get<SpriteRenderer>()!.Sprite = sprite;
        if (char.IsUpper(letter)) placed.LocalScale *= new Vector3(-1, 1, 1);
    }

    private ArenaBarrier CreateBarrier(MapArena arena, MapBarrier barrier)
    {
        var arenaBarrier = PlaceObject(Barrier, barrier.Position).Object.Get<ArenaBarrier>()!;
        arenaBarrier.SetUp(barrier, arenaSide: MathF.Sign(arena.Middle - barrier.Position.X));
        return arenaBarrier;
    }

    private Transform PlaceObject(Template mapObject, Vector2 position) => mapObject.Create(new Vector3(position, 0), Quaternion.Identity, Transform).Transform;

    private Vector3 FindPosition(char letter, float defaultX)
    {
        var position = _layout.Find(letter).DefaultIfEmpty(_layout.GroundAt(defaultX)).First();
        return new Vector3(position.X, position.Y + UnitMovement.SkinWidth, 0);
    }
}

/// <summary>Sprite or template that a letter of the text map stands for.</summary>
public sealed class MapObject
{
    public Sprite? Sprite { get; set; }

    public Template? Template { get; set; }
}
