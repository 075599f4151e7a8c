using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;
using Vantrel.Bench;

namespace Vantrel.Trials;

/// <summary>
/// An evening in which a manager plays, in a world of its own. The server runs in the same process: it answers as a real one does, sends events to
/// all games of the manager, and can undo what has been done.
/// </summary>
sealed class Evening : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("evening");
    readonly DateTime end;
    readonly Dictionary<string, Func<Call, ResponseDataModel>> operations;
    readonly List<Seat> seats = [];

    /// <summary>The changes that <see cref="Forget"/> will undo.</summary>
    List<(string Entity, string Before, string Now)> changes = [];

    /// <summary>The next time at which <see cref="World.MoveOn"/> has to be called.</summary>
    DateTimeOffset next;

    public Evening(ClubKind club, int seed, TimeSpan time, Findings findings)
    {
        (Kind, Findings, Dice, end) = (club, findings, new(seed), DateTime.Now + time);
        Clock = KeptWorlds.CopyTo(folder.FullName, club.World);
        World = World.Open(new()
        {
            Folder = folder.FullName, Seed = (ulong)seed, Clock = Clock, WaitsForManagers = false,
            // messages from managers to the server's operator, which name the command that shows them, aren't faults
            Log = line =>
            {
                if (!line.Contains(": type \"")) findings.Tell("SERVER", line);
            },
        });
        Manager = World.Managers.Single(manager => !manager.IsComputer);
        World.Managers.Change(Manager).SeenAt = World.Clock.Unix;
        // popups that the manager has never seen are seasons old
        foreach (var old in World.PopupsOf[Manager.Id]) World.PopupQueue.Remove(old);
        foreach (var change in club.Changes) change(World, Manager);
        World.Commit();
        operations = Types.Of<Area>().Select(area => (Area)Activator.CreateInstance(area, World)!).SelectMany(area => area.Operations).ToDictionary();
        Pages = [.. Places.Of(World, Manager)];
    }

    /// <summary>A temporary folder, which is deleted after the evening.</summary>
    public string Folder => folder.FullName;

    public World World { get; }
    public Manager Manager { get; }
    public Club Club => World.Clubs[Manager.ClubId];
    public HandClock Clock { get; }
    public ClubKind Kind { get; }
    public Random Dice { get; }
    public Findings Findings { get; }

    /// <summary>The pages that the manager can open, and that are to be tried in this evening.</summary>
    public List<Route> Pages { get; }

    public bool IsOver => DateTime.Now > end;

    /// <summary>Whether everything that is done now will be undone. Time stands still meanwhile.</summary>
    public bool Forgets { get; private set; }

    /// <summary>Starts another game of the manager.</summary>
    /// <param name="remembered">The preferences that the game has stored before. If null, it only knows that the manager has played before.</param>
    public Seat Sit(MemoryPreferences? remembered = null)
    {
        string token = remembered?.AuthToken ?? "";
        if (token == "") Change(() => token = Session.Open(World.Managers.Change(Manager)));
        var seat = new Seat(this, token, remembered);
        seats.Add(seat);
        seat.Begin();
        return seat;
    }

    public void Leave(Seat seat)
    {
        seats.Remove(seat);
        lock (World.Gate)
            foreach (string room in seat.Line.Rooms.ToList()) World.Lines.Grant(seat.Line, ["leaveRoom", room]);
    }

    /// <summary>Changes something in the world, as if somebody else had done it.</summary>
    public void Change(Action change)
    {
        lock (World.Gate)
        {
            change();
            Keep();
        }
        Tell();
    }

    /// <summary>Performs an action, and undoes its changes to the world afterwards.</summary>
    public void Forget(Action deed)
    {
        Forgets = true;
        try
        {
            deed();
        }
        finally
        {
            lock (World.Gate) World.Undo();
            (Forgets, changes) = (false, []);
        }
    }

    /// <summary>Lets time pass in the world and in all games.</summary>
    public void Pass(double seconds, float step = .25f)
    {
        for (double passed = 0; passed < seconds; passed += step)
        {
            Turn(step);
            lock (World.Gate) World.OwnRooms.See(Manager);
            foreach (var seat in seats.ToList()) seat.Live(step, step);
        }
    }

    /// <summary>Lets time pass in the world only.</summary>
    public void Turn(double seconds)
    {
        if (Forgets) throw new InvalidOperationException("What has happened can't be forgotten");
        Clock.Now += TimeSpan.FromSeconds(seconds);
        if (Clock.Now < next) return;
        lock (World.Gate)
        {
            Listen();
            next = Clock.Now + World.MoveOn(somebodyAsks: true);
        }
        Tell();
    }

    /// <summary>All changes to the world that haven't been stored.</summary>
    public List<(string Entity, string Before, string Now)> Changes
    {
        get { lock (World.Gate) return [.. World.Tables.Where(table => table.IsChanged).SelectMany(table => table.Changes())]; }
    }

    /// <summary>Stores the changes, unless they will be undone.</summary>
    /// <returns>Whether something has changed for the manager.</returns>
    bool Keep(string asker = "")
    {
        if (!Forgets) return World.Commit(asker).Contains(Manager.Id);
        World.EndStep();
        World.Lines.LetOut();
        var before = changes;
        changes = Changes;
        return !changes.SequenceEqual(before);
    }

    public ResponseDataModel Answer(Seat seat, Address address)
    {
        if (address.Host != ApiHost.Game) return new();
        seat.Asked.Add(address.Path);
        if (!operations.TryGetValue(ApiHelper.Prefix + address.Path, out var operation)) return Refuse("UNKNOWN", "Nothing answers this");
        var query = QueryHelpers.ParseQuery(new Uri(ApiHelper.GetUrl(address, seat.Identity)).Query);
        var form = (address.Form ?? []).GroupBy(field => field.Key, field => field.Value).ToDictionary(same => same.Key, same => new StringValues([.. same]));
        var call = new Call(new(query), new(form), []);
        try
        {
            while (true)
            {
                ResponseDataModel answer;
                lock (World.Gate)
                {
                    if (!Forgets) World.MoveOn(somebodyAsks: true);
                    Listen();
                    call.Manager = Session.Find(World.Managers, call.Query["auth_token"]);
                    answer = operation(call);
                    if (call.Manager != null)
                    {
                        World.Checklist.Pay(call.Manager);
                        answer.CurrentUserData = Summaries.Create(call.Manager, World);
                        // news isn't announced, because it would cover every page
                        (answer.CurrentUserData.UniversalPopupsCounter, answer.CurrentUserData.UrgentUniversalNotification) = (0, new());
                    }
                    answer.IsDeed = Keep(call.Query["auth_token"]);
                }
                Tell(seat);
                if (call.Aside is not { } work)
                {
                    seat.Heard?.Invoke(answer);
                    return answer;
                }
                call.Aside = null;
                operation = Task.Run(work).GetAwaiter().GetResult();
            }
        }
        catch (Refusal refusal)
        {
            return Refuse(refusal.Status, refusal.Message);
        }
        catch (Exception fault)
        {
            Findings.Tell("SERVER", $"{address.Path}: {fault}");
            return Refuse("SERVER_FAULT", fault.Message);
        }

        ResponseDataModel Refuse(string status, string message)
        {
            if (!Forgets) lock (World.Gate) World.Undo();
            seat.Refused.Add($"{address.Path}: {message}");
            return new() { Status = status, Message = message };
        }
    }

    /// <summary>Lets each game join the rooms to which its pages listen, and leave all others.</summary>
    void Listen()
    {
        foreach (var seat in seats)
        {
            var wanted = seat.Game.Server.ListensIn.ToHashSet();
            foreach (string room in seat.Line.Rooms.Except(wanted).ToList()) World.Lines.Grant(seat.Line, ["leaveRoom", room]);
            foreach (string room in wanted.Except(seat.Line.Rooms).ToList())
                try
                {
                    World.Lines.Grant(seat.Line, ["joinRoom", room]);
                }
                catch (Refusal)
                {
                    // the room has been closed meanwhile
                }
        }
    }

    /// <summary>Delivers the events in the rooms to all games. Those about changes that will be undone only reach the game that has made them.</summary>
    void Tell(Seat? asker = null)
    {
        foreach (var seat in seats)
            while (seat.Line.Said.TryRead(out byte[]? packet))
                if ((!Forgets || seat == asker)
                    && Encoding.UTF8.GetString(packet) is ['4', '2', '[', '"', .. var said, ']'] && said.IndexOf("\",") is var end)
                    seat.Screen.Post(() => seat.Game.Server.Hear(said[..end], said[(end + 2)..]));
    }

    public void Dispose()
    {
        World.Dispose();
        folder.Delete(recursive: true);
    }
}
