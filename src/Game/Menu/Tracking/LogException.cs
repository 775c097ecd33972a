using System.Text;

namespace Eightfold;

/// <summary>Reports errors to the developers, each one once per run.</summary>
public sealed class LogException : SceneComponent
{
    private const string StackTraceStart = "\n   at ";

    /// <summary>Stack traces that have been reported.</summary>
    private readonly HashSet<string> _stackTraces = [];

    protected override void OnCreated() => Log.ErrorLogged += OnFailed;

    protected override void OnTeardown() => Log.ErrorLogged -= OnFailed;

    /// <summary>May be called on any thread.</summary>
    private void OnFailed(string text) => World.Mailbox.Post(() => Report(text));

    private void Report(string text)
    {
        var trace = text.IndexOf(StackTraceStart, StringComparison.Ordinal);
        // Errors without a stack trace are told apart by their message.
        if (!_stackTraces.Add(trace < 0 ? text : text[trace..])) return;
        var report = new GameLog
        {
            AuthProvider = (int)PlayerLocalData.Instance.AuthProvider,
            PlayerId = NetworkController.ConnectionHandler?.PlayerId ?? 0,
            UserName = DataAccountPlayer.Account.Info.Name,
            AssetBundleVersion = AssetBundleController.Instance.ContentVersion,
            DeviceModel = World.Device.Model,
            DeviceOs = GameApp.GetDeviceOs(),
            Type = trace < 0 ? GameLogType.Error : GameLogType.Exception,
            Content = trace < 0 ? text : $"{text[..trace]} {text[trace..].Trim()}",
            Version = UtilityGame.GetVersion(),
        };
        World.Device.Http.Send(NetworkConfig.ErrorReportURI, _ => { }, new ByteArrayContent(Encoding.ASCII.GetBytes(Json.Write(report))));
    }
}
