namespace Eightfold;

public static class LogicCodeExtensions
{
    /// <summary>Returns the message for the player.</summary>
    public static string Localize(this LogicCode code) => $"{TextKeys.LOGIC_CODE_PREFIX}{(int)code}".Localize();
}
