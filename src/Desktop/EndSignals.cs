using System.Runtime.InteropServices;

namespace Eightfold.Desktop;

/// <summary>How a program is asked to end that has no window, or whose window nobody closes: the system shuts down, or the terminal does.</summary>
internal sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] _signals;

    /// <param name="end">Called on a thread of its own. The program has to end by itself.</param>
    public EndSignals(Action end) => _signals = Array.ConvertAll([PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP],
        signal => PosixSignalRegistration.Create(signal, asked =>
        {
            asked.Cancel = true;
            end();
            // Windows ends the program as soon as this is over.
            if (OperatingSystem.IsWindows()) Thread.Sleep(Timeout.Infinite);
        }));

    public void Dispose()
    {
        // Until then Windows lets go of none.
        if (!OperatingSystem.IsWindows()) Array.ForEach(_signals, signal => signal.Dispose());
    }
}
