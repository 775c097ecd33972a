using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>What a player writes to the makers, as an issue for their tracker; a server without one writes it down.</summary>
public static class FeedbackIssue
{
    /// <summary>Where it is filed.</summary>
    public static string Address => NetworkConfig.GetPageURI("/feedback");

    public static HttpContent Write(string description)
    {
        var card = World.Painter.Graphics.Card;
        var title = $"[UserFeedBack][{UtilityGame.GetVersion()}] {description.ReplaceLineEndings(" ")}";
        // Quoted, because the tracker obeys lines that begin with a slash.
        var body = string.Join("  \n",
            "> " + description.ReplaceLineEndings("\n> "),
            "",
            "******************* SYSTEM INFO *******************",
            $"PlayerId : {NetworkController.ConnectionHandler?.PlayerId}",
            $"DeviceModel : {World.Device.Model}",
            $"GraphicsDeviceName : {card?.Name}",
            "GraphicsDeviceType : OpenGL",
            $"GraphicsDeviceVersion : {card?.Version}",
            $"MaxTextureSize : {card?.MaxTextureSize}",
            "NPotSupport : Full",
            $"OperatingSystem : {RuntimeInformation.OSDescription}",
            $"ProcessingType : {RuntimeInformation.ProcessArchitecture}, {Environment.ProcessorCount}",
            $"SystemMemorySize : {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}",
            "/label ~UserFeedback");
        return new FormUrlEncodedContent([new("title", title), new("description", body)]);
    }
}
