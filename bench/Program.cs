/*
 * Runs the benchmarks whose name contains one of the arguments, or all of them without arguments,
 * and exits with 1 if a result exceeds its maximum. Two commands come first and end the program
 * before a benchmark is created.
 */
using System.Globalization;
using Eightfold;
using Eightfold.Bench;

if (args is [EmptyWindow.Command])
{
    EmptyWindow.Open();
    return 0;
}

if (args is [CampaignDifficultyCheck.Command, .. var stages]) return CampaignDifficultyCheck.Play(stages) ? 0 : 1;

// Each benchmark has a file of its own, and has to be listed here.
Benchmark[] measures = [new SpriteBenchmark(), new CrowdBenchmark(), new HeroBattleBenchmark(), new PoolingBenchmark(), AllocationBenchmark.OfBattle(),
    AllocationBenchmark.OfMenu(), new StartupBenchmark(), .. FirstSessionBenchmark.All];

var missed = false;
foreach (var measure in measures)
{
    if (args.Length > 0 && !args.Any(word => measure.Name.Contains(word, StringComparison.OrdinalIgnoreCase))) continue;
    var result = measure.Run();
    // A result equal to the maximum passes, so even a maximum of 0 can be met.
    missed |= result > measure.MaxResult;
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{measure.Name}: {result:0.00} ({measure.MaxResult})"));
}
return missed ? 1 : 0;
