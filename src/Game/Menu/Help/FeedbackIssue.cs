using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>Formats a player's feedback as an issue for the developers' tracker. A server without a tracker writes it to its log.</summary>
public static class FeedbackIssue
{
    /// <summary>URL that accepts the feedback.</summary>
    public static string Url => NetworkConfig.GetPageURI("/feedback");

    public static HttpContent CreateContent(string description)
    {
        var graphicsCard = World.Painter.Graphics.Card;
        var title = $"[UserFeedBack][{UtilityGame.GetVersion()}] {description.ReplaceLineEndings(" ")}";
        // Quoted, because the tracker would execute lines that begin with a slash as commands.
        var body = string.Join("  \n",
            "> " + description.ReplaceLineEndings("\n> "),
            "",
            "******************* SYSTEM INFO *******************",
            $"PlayerId : {NetworkController.ConnectionHandler?.PlayerId}",
            $"DeviceModel : {World.Device.SystemName}",
            $"GraphicsDeviceName : {graphicsCard?.Name}",
            "GraphicsDeviceType : OpenGL",
            $"GraphicsDeviceVersion : {graphicsCard?.DriverVersion}",
            $"MaxTextureSize : {graphicsCard?.MaxTextureSize}",
            "NPotSupport : Full",
            $"OperatingSystem : {RuntimeInformation.OSDescription}",
            $"ProcessingType : {RuntimeInformation.ProcessArchitecture}, {Environment.ProcessorCount}",
            $"SystemMemorySize : {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}",
            "/label ~UserFeedback");
        return new FormUrlEncodedContent([new("title", title), new("description", body)]);
    }
}
