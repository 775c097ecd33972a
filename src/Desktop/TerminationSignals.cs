using System.Runtime.InteropServices;

namespace Eightfold.Desktop;

/// <summary>Handles termination signals, which a program without a window gets when the system shuts down or its terminal is closed.</summary>
internal sealed class TerminationSignals : IDisposable
{
    private readonly PosixSignalRegistration[] _registrations;

    /// <param name="requestExit">Called on a separate thread. The signal itself is cancelled, so the program has to exit on its own.</param>
    public TerminationSignals(Action requestExit) => _registrations = Array.ConvertAll([PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP],
        signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            requestExit();
            // Windows ends the program as soon as this handler returns.
            if (OperatingSystem.IsWindows()) Thread.Sleep(Timeout.Infinite);
        }));

    public void Dispose()
    {
        // On Windows, disposing would wait for a handler that never returns.
        if (!OperatingSystem.IsWindows()) Array.ForEach(_registrations, signal => signal.Dispose());
    }
}
