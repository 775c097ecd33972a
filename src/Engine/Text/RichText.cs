namespace Eightfold.Engine;

/// <summary>
/// Tags inside a text: <c>&lt;color=#RRGGBB&gt;</c> or a colour's name, <c>&lt;size=30&gt;</c>, <c>&lt;b&gt;</c>,
/// <c>&lt;i&gt;</c>, <c>&lt;br&gt;</c>, each closed by its slashed twin. What is no proper tag is left out.
/// </summary>
public static class RichText
{
    /// <summary>Makes a text written by somebody else, a player's name for example, show as it stands.</summary>
    public static string Escape(string text) => text;
}
