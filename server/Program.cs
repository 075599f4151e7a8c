/*
 * Runs the game server as a program of its own: reads the options, starts the server, prints its
 * address and waits for a signal to stop. The exit code is 0 after a normal end or --help, 2 for
 * bad arguments and 1 if the server can't start.
 */
using System.Globalization;
using System.Net;
using System.Runtime.InteropServices;
using Vantrel.Server;

const string usage = """
    The Vantrel game server.

      --folder PATH    where the world lies (default: ./world)
      --port NUMBER    (default: 7283)
      --listen ADDRESS an address of this machine, or 0.0.0.0 for all (default: only this machine reaches the server)
      --pace NUMBER    how many times faster the world's clock goes (default: 96, a league match every 15 minutes)
      --seed NUMBER    what a new world is made from

    Results of matches travel enciphered. The environment's VANTREL_RESULT_KEY and VANTREL_RESULT_IV, 32 characters each,
    set the key; games that play here need the same.
    """;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(usage);
    return 0;
}

string folder = "world";
int port = 7283;
var address = IPAddress.Loopback;
double pace = 96;
ulong seed = (ulong)Random.Shared.NextInt64();
ApiHelper.Encryption cipher;
try
{
    cipher = ApiHelper.Encryption.Of(Environment.GetEnvironmentVariable);
    // Options come in pairs of name and value. A name at the end without a value makes args[i + 1]
    // throw IndexOutOfRangeException, which ends in the usage text and code 2.
    for (int i = 0; i < args.Length; i += 2)
        switch (args[i])
        {
            case "--folder": folder = args[i + 1]; break;
            case "--port": port = ushort.Parse(args[i + 1]); break;
            case "--listen": address = IPAddress.Parse(args[i + 1]); break;
            case "--pace": pace = double.Parse(args[i + 1], CultureInfo.InvariantCulture); break;
            case "--seed": seed = ulong.Parse(args[i + 1]); break;
            default: throw new FormatException();
        }
    // Written as "not within the range" so that NaN, for which each comparison is false, is
    // refused too.
    if (pace is not (> 0 and < 1e6)) throw new FormatException();
}
catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
{
    Console.Error.WriteLine(usage);
    return 2;
}

var server = new GameServer(new()
{
    Folder = folder, Port = port, Address = address, Pace = pace, Seed = seed, WaitsForManagers = false,
    ResultCipher = cipher,
    Log = Console.Error.WriteLine,
});
try
{
    server.Start();
}
catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
Console.WriteLine(server.Url);

using var stop = new ManualResetEventSlim();
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
stop.Wait();
server.Stop();
return 0;

void Stop(PosixSignalContext signal)
{
    // Without this the system would end the process at once, before the main thread gets from Wait
    // to server.Stop().
    signal.Cancel = true;
    stop.Set();
}
