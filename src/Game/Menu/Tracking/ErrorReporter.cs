namespace Eightfold;

/// <summary>Reports errors to the developers, each one once per run.</summary>
public sealed class ErrorReporter : SceneComponent
{
    private const string StackTraceStart = "\n   at ";

    /// <summary>Stack traces that have been reported.</summary>
    private readonly HashSet<string> _reportedTraces = [];

    protected override void OnCreated() => Log.ErrorLogged += OnErrorLogged;

    protected override void OnTeardown() => Log.ErrorLogged -= OnErrorLogged;

    /// <summary>May be called on any thread.</summary>
    private void OnErrorLogged(string text) => World.MainThread.Post(() => Report(text));

    private void Report(string text)
    {
        var traceStart = text.IndexOf(StackTraceStart, StringComparison.Ordinal);
        // Errors without a stack trace are told apart by their message.
        if (!_reportedTraces.Add(traceStart < 0 ? text : text[traceStart..])) return;
        var report = new GameLog
        {
            AuthProvider = (int)PlayerLocalData.Instance.AuthProvider,
            PlayerId = NetworkController.ConnectionHandler?.PlayerId ?? 0,
            UserName = DataAccountPlayer.Account.Info.Name,
            AssetBundleVersion = AssetBundleController.Instance.ContentVersion,
            DeviceModel = World.Device.SystemName,
            DeviceOs = GameApp.GetDeviceOs(),
            Type = traceStart < 0 ? GameLogType.Error : GameLogType.Exception,
            Content = traceStart < 0 ? text : $"{text[..traceStart]} {text[traceStart..].Trim()}",
            Version = UtilityGame.GetVersion(),
        };
        World.Device.Http.Send(NetworkConfig.ErrorReportURI, _ => { }, new StringContent(Json.Write(report)));
    }
}
