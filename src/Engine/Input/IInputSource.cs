namespace Eightfold.Engine;

/// <summary>Source of keys, pointers and text: the window, or a script in tests.</summary>
public interface IInputSource
{
    /// <summary>The system's clipboard.</summary>
    string Clipboard { get; set; }

    /// <summary>Returns the character printed on a key of the player's keyboard, or null to use the key's name.</summary>
    char? PrintedCharacter(Key key) => null;

    /// <summary>Reports the current state, and all input since the last call.</summary>
    void Read(InputSnapshot snapshot);
}
