using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>What a player writes to the makers, as an issue for their tracker; a server without one writes it down.</summary>
public static class FeedbackIssue
{
    /// <summary>The request that files it.</summary>
    public static string Address(string description)
    {
        var title = $"[UserFeedBack][{UtilityGame.GetVersion()}] {description.ReplaceLineEndings(" ")}";
        // Quoted, because the tracker obeys lines that begin with a slash.
        var body = string.Join("  \n",
            "> " + description.ReplaceLineEndings("\n> "),
            "",
            "******************* SYSTEM INFO *******************",
            $"PlayerId : {NetworkController.ConnectionHandler?.PlayerId}",
            $"OperatingSystem : {RuntimeInformation.OSDescription}",
            $"ProcessingType : {RuntimeInformation.ProcessArchitecture}, {Environment.ProcessorCount}",
            $"SystemMemorySize : {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}",
            "/label ~UserFeedback");
        return $"{NetworkConfig.GetPageURI("/feedback")}?title={Uri.EscapeDataString(title)}&description={Uri.EscapeDataString(body)}";
    }
}
