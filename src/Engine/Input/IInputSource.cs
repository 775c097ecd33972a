namespace Eightfold.Engine;

/// <summary>Where keys, pointers and text come from: the window, or a script in tests.</summary>
public interface IInputSource
{
    /// <summary>The text that other programs share with this one.</summary>
    string Clipboard { get; set; }

    /// <summary>What is printed on a key of this keyboard; null where its name says that.</summary>
    char? PrintedOn(Key key) => null;

    /// <summary>Says how everything stands now, and what happened since the last call.</summary>
    void Read(InputSnapshot into);
}
