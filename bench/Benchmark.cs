using System.Diagnostics;

namespace Eightfold.Bench;

/// <summary>Base class of the benchmarks.</summary>
internal abstract class Benchmark(string name, double maxResult)
{
    public string Name => name;

    /// <summary>Maximum result of <see cref="Run"/>.</summary>
    public double MaxResult => maxResult;

    public abstract double Run();

    /// <summary>
    /// Runs two actions alternately, so that other load on the machine affects both, and returns their median durations
    /// in seconds.
    /// </summary>
    protected static (double Measured, double Baseline) Medians(int rounds, Action measured, Action baseline)
    {
        var (measuredSeconds, baselineSeconds) = (new double[rounds], new double[rounds]);
        measured();
        baseline();
        for (var i = 0; i < rounds; i++)
        {
            measuredSeconds[i] = Time(measured);
            baselineSeconds[i] = Time(baseline);
        }
        return (Median(measuredSeconds), Median(baselineSeconds));
    }

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}
