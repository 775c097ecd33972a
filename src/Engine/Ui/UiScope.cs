/*
 * Forms a chain from an element up to the root, in which each link combines its own group and clip
 * area with the outer scope. Values are computed on every read, so a changed or disabled group
 * takes effect without a new chain.
 */
namespace Eightfold.Engine;

/// <summary>Settings that an element inherits: the canvas, and all groups and clip areas above it.</summary>
internal sealed class UiScope
{
    private static readonly UiScope None = new(null, null, null, null);

    private readonly UiScope? _outer;
    private readonly UiGroup? _group;
    private readonly ClipArea? _clip;

    private UiScope(UiScope? outer, Canvas? canvas, UiGroup? group, ClipArea? clip) =>
        (_outer, Canvas, _group, _clip) = (outer, canvas ?? outer?.Canvas, group, clip);

    public Canvas? Canvas { get; }

    /// <summary>
    /// Factors multiply along the chain: a group at 0.5 inside one at 0.8 gives 0.4. A disabled
    /// group counts as 1.
    /// </summary>
    public float Alpha => (_outer?.Alpha ?? 1) * (_group is { Enabled: true } group ? group.Alpha : 1);

    /// <summary>
    /// One enabled group that refuses is enough; an inner group can't allow it again.
    /// </summary>
    public bool TakesPointer => _outer is not { TakesPointer: false } && _group is not { Enabled: true, TakesPointer: false };

    public bool Interactable => _outer is not { Interactable: false } && _group is not { Enabled: true, Interactable: false };

    public bool TakesFocus => _outer is not { TakesFocus: false } && _group is not { Enabled: true, TakesFocus: false };

    /// <summary>Intersection of all clip areas, in units of the canvas; null without any.</summary>
    public Area? Clip
    {
        get
        {
            var outer = _outer?.Clip;
            if (_clip is not { Enabled: true } clip) return outer;
            return outer is { } area ? area.Intersect(clip.Area) : clip.Area;
        }
    }

    public static UiScope Of(UiTransform element)
    {
        var outer = element.Parent is UiTransform parent ? parent.Scope : None;
        var canvas = element.Object.Get<Canvas>();
        var group = element.Object.Get<UiGroup>();
        var clip = element.Object.Get<ClipArea>();
        // An element that adds nothing shares its parent's scope, which keeps the chain short.
        return canvas is null && group is null && clip is null ? outer : new UiScope(outer, canvas, group, clip);
    }
}
