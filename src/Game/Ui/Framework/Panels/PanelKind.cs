namespace Eightfold;

/// <summary>How a panel opens relative to the current one, see <see cref="MainMenuCanvas.Open{T}"/>.</summary>
public enum PanelKind
{
    /// <summary>Opens over the current panel.</summary>
    Popup,

    /// <summary>Opens over the current panel, with its own top bar.</summary>
    Page,

    /// <summary>Replaces the current panel until it is closed, with its own top bar.</summary>
    Screen,

    /// <summary>Replaces the current panel until it is closed, without a top bar.</summary>
    Alone,
}
