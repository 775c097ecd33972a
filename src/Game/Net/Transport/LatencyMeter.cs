using System.Diagnostics;

namespace Eightfold;

/// <summary>
/// Measures the latency of pings. The latest 50 pings have different ids, which tell their responses apart. Pings are
/// recorded on the main thread, responses on the connection's thread.
/// </summary>
public sealed class LatencyMeter
{
    private const int MaxId = 50;

    private readonly Lock _lock = new();
    private readonly long[] _sentAt = new long[MaxId + 1];
    private readonly double[] _samples = new double[ConnectorOptions.PingSampleCount];
    private int _lastId;
    private int _sampleCount;

    /// <summary>Latency of the latest ping, in milliseconds; 0 before the first response.</summary>
    public double LatestLatency { get; private set; }

    /// <summary>Average of the latest samples, in milliseconds.</summary>
    public double AverageLatency { get; private set; }

    public byte RecordPing()
    {
        lock (_lock)
        {
            _lastId = _lastId % MaxId + 1;
            _sentAt[_lastId] = Stopwatch.GetTimestamp();
            return (byte)_lastId;
        }
    }

    public void RecordPong(byte id)
    {
        lock (_lock)
        {
            if (id > MaxId || _sentAt[id] == 0) return;
            LatestLatency = Stopwatch.GetElapsedTime(_sentAt[id]).TotalMilliseconds;
            _sentAt[id] = 0;
            _samples[_sampleCount++ % _samples.Length] = LatestLatency;
            AverageLatency = _samples.AsSpan(0, Math.Min(_sampleCount, _samples.Length)).ToArray().Average();
        }
    }
}
