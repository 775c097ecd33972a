namespace Eightfold.Engine;

/// <summary>
/// Keeps sizes and positions of the user interface up to date. A change only marks elements as dirty. Their layout is
/// computed when a size or position is read, at the latest at the end of the frame.
/// </summary>
public sealed class Layout
{
    private readonly List<UiTransform> _queue = [];
    private int _dirtyCount;
    private bool _isRunning;

    /// <summary>Active canvases.</summary>
    internal List<Canvas> Canvases { get; } = [];

    /// <summary>
    /// Marks an element as dirty because its requested size may have changed, and with it the layout groups above that
    /// depend on it.
    /// </summary>
    internal void Invalidate(UiTransform element)
    {
        for (var current = element; ; )
        {
            current.Layout.ClearCache();
            Enqueue(current);
            if (current.Parent is not UiTransform { Layout.Group: not null } parent) return;
            current = parent;
        }
    }

    /// <summary>Called when an element has been resized, so that the layout of its content is updated.</summary>
    internal void OnResized(UiTransform element) => Enqueue(element);

    /// <summary>Computes the layout of all dirty elements.</summary>
    public void BringUpToDate()
    {
        if (_isRunning) return;
        foreach (var canvas in Canvases) canvas.FillView();
        _isRunning = true;
        // Updating one element can add others to the end.
        for (var i = 0; i < _queue.Count; i++) Update(_queue[i]);
        _queue.Clear();
        _dirtyCount = 0;
        _isRunning = false;
    }

    /// <summary>Computes the layouts that determine the size and position of this element.</summary>
    internal void BringUpToDate(UiTransform element)
    {
        if (_dirtyCount == 0 || _isRunning) return;
        _isRunning = true;
        Update(element);
        _isRunning = false;
    }

    private void Enqueue(UiTransform element)
    {
        if (element.Layout.IsQueued || element.Layout is { Group: null, Fit: null }) return;
        element.Layout.IsQueued = true;
        _queue.Add(element);
        _dirtyCount++;
        // Invalidates the positions below it, so that reading one updates this element first.
        element.InvalidatePosition();
    }

    /// <summary>Updates an element, its parents first: they may determine its size.</summary>
    private void Update(UiTransform element)
    {
        if (element.Parent is UiTransform parent) Update(parent);
        ref var layout = ref element.Layout;
        if (!layout.IsQueued) return;
        try
        {
            if (layout.Fit is { Enabled: true } fit) fit.Apply();
            if (layout.Group is { Enabled: true } group) group.Arrange();
        }
        catch (Exception error)
        {
            Log.Error($"the layout of {element.Object.Path}: {error}");
        }
        layout.IsQueued = false;
        _dirtyCount--;
    }
}
