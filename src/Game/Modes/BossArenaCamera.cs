using System.Numerics;

namespace Eightfold;

/// <summary>
/// Fixes the camera on a boss's arena so that the whole arena is in view. If the arena is too wide for that, the view
/// scrolls with the hero.
/// </summary>
internal sealed class BossArenaCamera(CameraRig rig, ArenaController arena)
{
    /// <summary>Visible space beyond the barriers at the arena's left and right edge, in world units.</summary>
    private const float Margin = 0.4f;

    /// <summary>Minimum height of the visible ground below the arena's floor, in world units.</summary>
    private const float MinGroundHeight = 2.3f;

    /// <summary>
    /// The visible ground takes the fraction of the view's height that the HUD covers at the bottom, up to the maximum
    /// in world units.
    /// </summary>
    private const float HudHeightFraction = 0.2f, MaxGroundHeight = 3.6f;

    /// <summary>
    /// Maximum width of the view in world units, and the width for arenas that exceed it. A wider view would make the
    /// fighters too small.
    /// </summary>
    private const float MaxViewWidth = 30, ScrollingViewWidth = 21;

    /// <summary>Minimum distance between the view's edge and a hero who leaves the arena after the fight, in world units.</summary>
    private const float HeroMargin = 3;

    /// <summary>Edges of the view in world units; null until the camera has arrived.</summary>
    private (float Left, float Right, float Bottom, float Top)? _edges;

    /// <returns>The camera movement to the arena, to be played by the caller. The camera stays there.</returns>
    public Cinematic Show(float moveSeconds, float holdSeconds, Action reached)
    {
        var (camera, map, bounds) = (rig.Object.Get<Camera>()!, ManagerModeBase.Instance!.Map, arena.Arena);
        // Without barriers, the hero can leave the arena.
        var (left, right) = bounds.IsClosed ? (bounds.Left - Margin, bounds.Right + Margin) : map.CameraRange;
        var arenaWidth = right - left;
        var width = arenaWidth > MaxViewWidth ? ScrollingViewWidth : arenaWidth;
        var height = width * World.Painter.WindowSize.Y / World.Painter.WindowSize.X;
        var groundHeight = Math.Clamp(height * HudHeightFraction, MinGroundHeight, MaxGroundHeight);
        // The lower edge of the view follows the arena's ground if the arena is higher than the rest of the map. Otherwise, the map's lower limit applies.
        var arenaBottom = map.GroundAt(bounds.Right - Margin).Y - groundHeight;
        var bottom = Math.Max(arenaBottom, (rig.Bottom ?? arenaBottom) + MinGroundHeight - groundHeight);
        // The previous limits would stop the movement before its end.
        if (rig.Left > left) rig.Left = left;
        if (rig.Right < right) rig.Right = right;
        if (rig.Bottom > bottom) rig.Bottom = bottom;
        rig.Object.AnimateNumber(camera.FullSize.X, width, moveSeconds, value => camera.MinWidth = value).Named("arena").Ease(Ease.InOutSine);
        return new Cinematic
        {
            Stops =
            {
                new CameraStop(arena.Transform)
                {
                    Offset = new Vector2(0, bottom + height / 2 - arena.Transform.Position.Y), MoveSeconds = moveSeconds, HoldSeconds = 0,
                    OnReached = () =>
                    {
                        (rig.Left, rig.Right, rig.Bottom, rig.Top) = (left, right, bottom, bottom + height);
                        _edges = (left, right, bottom, bottom + height);
                        reached();
                    },
                },
                // Aims at the lower edge, so that the ground stays in view if the window's height changes meanwhile.
                new CameraStop(arena.Transform) { Offset = new Vector2(0, bottom - arena.Transform.Position.Y), MoveSeconds = 0, HoldSeconds = holdSeconds },
            },
        };
    }

    /// <summary>If the window becomes taller, shows more sky instead of the empty space below the ground.</summary>
    public void FitWindow()
    {
        if (_edges is { } edges) rig.Top = Math.Max(edges.Top, edges.Bottom + rig.Object.Get<Camera>()!.FullSize.Y);
    }

    /// <summary>Extends the view's limits so that the hero stays visible when leaving the arena after the fight.</summary>
    public void KeepInView(Vector2 hero)
    {
        if (_edges is not { } edges) return;
        var visibleRange = ManagerModeBase.Instance!.Map.CameraRange;
        rig.Left = Math.Min(edges.Left, Math.Max(visibleRange.Left, hero.X - HeroMargin));
        rig.Right = Math.Max(edges.Right, Math.Min(visibleRange.Right, hero.X + HeroMargin));
        (rig.Bottom, rig.Top) = (Math.Min(edges.Bottom, hero.Y - MinGroundHeight / 2), Math.Max(edges.Top, hero.Y + HeroMargin));
    }
}
