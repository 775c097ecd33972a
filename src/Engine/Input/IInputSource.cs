namespace Eightfold.Engine;

/// <summary>Where keys, pointers and text come from: the window, or a script in tests.</summary>
public interface IInputSource
{
    /// <summary>The text that other programs share with this one.</summary>
    string Clipboard { get; set; }

    /// <summary>Says how everything stands now, and what happened since the last call.</summary>
    void Read(InputSnapshot into);
}
