using System.Numerics;

namespace Eightfold;

/// <summary>
/// The whole arena of a boss in one picture, which doesn't move any more. He is as large as a house because
/// the hero is small in it. Only across an open field it goes along with the hero.
/// </summary>
internal sealed class ArenaView(CameraRig rig, ManagerTurnSpawnEnemy zone)
{
    /// <summary>Beyond the barriers, so that these are seen.</summary>
    private const float Margin = 0.4f;

    /// <summary>So much of the ground below them is seen, at least.</summary>
    private const float Ground = 2.3f;

    /// <summary>
    /// Nobody fights beneath the hero's health: in high pictures that covers more of the world. Below this depth there is no ground any more.
    /// </summary>
    private const float Covered = 0.2f, Depth = 3.6f;

    /// <summary>In what is wider nobody would find himself any more: then so much of it is seen as of most arenas.</summary>
    private const float Widest = 30, Usual = 21;

    /// <summary>Between whoever leaves it after the fight and the edge of the picture.</summary>
    private const float Around = 3;

    /// <summary>Null until the camera is there.</summary>
    private (float Left, float Right, float Bottom, float Top)? _edges;

    /// <returns>The way there, to be played; once the camera has arrived it stays.</returns>
    public Cinematic Show(float seconds, float hold, Action reached)
    {
        var (camera, arena) = (rig.Object.Get<Camera>()!, zone.Arena);
        var whole = arena.Right - arena.Left + 2 * Margin;
        var width = whole > Widest ? Usual : whole;
        var height = width * World.Painter.Size.Y / World.Painter.Size.X;
        var ground = Math.Clamp(height * Covered, Ground, Depth);
        // Some lie higher than the rest of their map.
        var floor = ManagerModeBase.Instance!.Map.OnGround(arena.Right - Margin).Y - ground;
        var bottom = Math.Max(floor, (rig.Bottom ?? floor) + Ground - ground);
        rig.Object.Count(camera.Size.X, width, seconds, value => camera.MinWidth = value).Named("arena").Ease(Ease.InOutSine);
        return new Cinematic
        {
            Stops =
            {
                new CameraStop(zone.Transform)
                {
                    Offset = new Vector2(0, bottom + height / 2 - zone.Transform.Position.Y), EaseIn = seconds, Hold = 0,
                    Reached = () =>
                    {
                        (rig.Left, rig.Right, rig.Bottom, rig.Top) = (arena.Left - Margin, arena.Right + Margin, bottom, bottom + height);
                        _edges = (rig.Left.Value, rig.Right.Value, bottom, bottom + height);
                        reached();
                    },
                },
                // As low as the edges let it, also in a window that gets lower meanwhile.
                new CameraStop(zone.Transform) { Offset = new Vector2(0, bottom - zone.Transform.Position.Y), EaseIn = 0, Hold = hold },
            },
        };
    }

    /// <summary>Who makes the window higher meanwhile sees more of the sky, not what is below the ground.</summary>
    public void FitWindow()
    {
        if (_edges is { } edges) rig.Top = Math.Max(edges.Top, edges.Bottom + rig.Object.Get<Camera>()!.Size.Y);
    }

    /// <summary>Once the fight is over one may walk out of it, and the picture goes along as far as it has to.</summary>
    public void KeepInPicture(Vector2 hero)
    {
        if (_edges is not { } edges) return;
        var sight = ManagerModeBase.Instance!.Map.Sight;
        (rig.Left, rig.Right) = (Math.Min(edges.Left, Math.Max(sight.Left, hero.X - Around)), Math.Max(edges.Right, Math.Min(sight.Right, hero.X + Around)));
        (rig.Bottom, rig.Top) = (Math.Min(edges.Bottom, hero.Y - Ground / 2), Math.Max(edges.Top, hero.Y + Around));
    }
}
