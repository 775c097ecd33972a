namespace Eightfold;

/// <summary>What a panel does to the one from which it is opened, see <see cref="MainMenuCanvas.Open{T}"/>.</summary>
public enum PanelKind
{
    /// <summary>It lies over it.</summary>
    Popup,

    /// <summary>The same, with a bar of its own.</summary>
    Page,

    /// <summary>It takes its place, with a bar of its own, and gives it back when it is closed.</summary>
    Screen,

    /// <summary>The same without a bar.</summary>
    Alone,
}
