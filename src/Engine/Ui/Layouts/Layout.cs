namespace Eightfold.Engine;

/// <summary>
/// Keeps sizes and places of the user interface up to date: what changed is noted at once and worked out when
/// somebody asks, at the latest at the end of the frame.
/// </summary>
public sealed class Layout
{
    private readonly List<UiTransform> _queue = [];
    private int _waiting;
    private bool _running;

    /// <summary>The active ones.</summary>
    internal List<Canvas> Canvases { get; } = [];

    /// <summary>What the element would like to be may have changed, and with it the layouts above that reckon with it.</summary>
    internal void Invalidate(UiTransform element)
    {
        for (var at = element; ; )
        {
            at.Layout.ForgetWishes();
            Enqueue(at);
            if (at.Parent is not UiTransform { Layout.Group: not null } parent) return;
            at = parent;
        }
    }

    /// <summary>The element has another size than before: what it arranges or fits has to follow.</summary>
    internal void Resized(UiTransform element) => Enqueue(element);

    /// <summary>Settles all that changed.</summary>
    public void BringUpToDate()
    {
        if (_running) return;
        foreach (var canvas in Canvases) canvas.FillView();
        _running = true;
        // Settling one may put others at the end.
        for (var i = 0; i < _queue.Count; i++) Settle(_queue[i]);
        _queue.Clear();
        _waiting = 0;
        _running = false;
    }

    /// <summary>Settles what the size and place of this element depend on.</summary>
    internal void BringUpToDate(UiTransform element)
    {
        if (_waiting == 0 || _running) return;
        _running = true;
        Settle(element);
        _running = false;
    }

    private void Enqueue(UiTransform element)
    {
        if (element.Layout.IsQueued || element.Layout is { Group: null, Fit: null }) return;
        element.Layout.IsQueued = true;
        _queue.Add(element);
        _waiting++;
        // Whoever asks for a place below it must come by here first.
        element.PlaceChanged();
    }

    /// <summary>Parents first: they may decide how large it is.</summary>
    private void Settle(UiTransform element)
    {
        if (element.Parent is UiTransform parent) Settle(parent);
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
        _waiting--;
    }
}
