using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;
using Vantrel.Bench;

namespace Vantrel.Trials;

/// <summary>
/// A session in which a manager plays in a separate world, in one game or several. The server runs in the same process:
/// it answers like a real one, sends events to all of the manager's games, and can undo what has been done.
/// </summary>
sealed class TrialSession : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("evening");
    readonly DateTime end;
    readonly Dictionary<string, Func<Call, ApiResponse>> operations;
    readonly List<Seat> games = [];

    /// <summary>The changes that <see cref="RunAndUndo"/> will undo.</summary>
    List<(string Entity, string Before, string Now)> changesToUndo = [];

    /// <summary>The next time at which <see cref="World.RunDueTasks"/> must be called.</summary>
    DateTimeOffset nextRunAt;

    public TrialSession(ClubScenario club, int seed, TimeSpan time, Findings findings)
    {
        Scenario = club;
        Findings = findings;
        Dice = new(seed);
        end = DateTime.Now + time;
        Clock = SavedWorlds.CopyTo(folder.FullName, club.World);
        World = World.Open(
            new()
            {
                Folder = folder.FullName,
                Seed = (ulong)seed,
                Clock = Clock,
                // ignores lines that ask the server's operator to type a command: they announce a message from a
                // manager, and aren't faults
                Log = line =>
                {
                    if (!line.Contains(": type \""))
                        findings.Report("SERVER", line);
                },
            }
        );
        Manager = World.Managers.Single(manager => !manager.IsComputer);
        World.Managers.Edit(Manager).SeenAt = World.Clock.Unix;
        // removes popups that the manager hasn't seen yet, because they are seasons old
        foreach (var old in World.PopupsOf[Manager.Id])
            World.PopupQueue.Remove(old);
        foreach (var change in club.Changes)
            change(World, Manager);
        World.Commit();
        operations = Types
            .DerivedFrom<Endpoints>()
            .Select(area => (Endpoints)Activator.CreateInstance(area, World)!)
            .SelectMany(endpoints => endpoints.Operations)
            .ToDictionary();
        Pages = [.. PageRoutes.Of(World, Manager)];
    }

    /// <summary>A temporary folder, which is deleted at the end of the session.</summary>
    public string Folder => folder.FullName;

    public World World { get; }
    public Manager Manager { get; }
    public Club Club => World.Clubs[Manager.ClubId];
    public ManualClock Clock { get; }
    public ClubScenario Scenario { get; }
    public Random Dice { get; }
    public Findings Findings { get; }

    /// <summary>The pages that the manager can open and the trial should check.</summary>
    public List<Route> Pages { get; }

    public bool IsOver => DateTime.Now > end;

    /// <summary>Whether all changes that are made now will be undone. Time stands still until then.</summary>
    public bool IsUndoPending { get; private set; }

    /// <summary>Starts another game for the same manager.</summary>
    /// <param name="remembered">The preferences that a game has stored earlier. If null, the new game only knows that
    /// the manager has played before.</param>
    public Seat StartGame(MemoryPreferences? remembered = null)
    {
        string token = remembered?.AuthToken ?? "";
        if (token == "")
            ChangeWorld(() => token = Session.Open(World.Managers.Edit(Manager)));
        var seat = new Seat(this, token, remembered);
        games.Add(seat);
        seat.Start();
        return seat;
    }

    public void CloseGame(Seat seat)
    {
        games.Remove(seat);
        lock (World.Gate)
            foreach (string room in seat.Connection.Rooms.ToList())
                World.Connections.Execute(seat.Connection, ["leaveRoom", room]);
    }

    /// <summary>Changes something in the world, as if somebody else had done it.</summary>
    public void ChangeWorld(Action change)
    {
        lock (World.Gate)
        {
            change();
            StoreChanges();
        }
        DeliverEvents();
    }

    /// <summary>Performs an action, and undoes its changes to the world afterwards.</summary>
    public void RunAndUndo(Action action)
    {
        IsUndoPending = true;
        try
        {
            action();
        }
        finally
        {
            lock (World.Gate)
                World.Rollback();
            IsUndoPending = false;
            changesToUndo = [];
        }
    }

    /// <summary>Lets time pass in the world and in all games.</summary>
    public void AdvanceTime(double seconds, float step = .25f)
    {
        for (double passed = 0; passed < seconds; passed += step)
        {
            AdvanceWorld(step);
            lock (World.Gate)
                World.ManagerUpdates.UpdatePresence(Manager);
            foreach (var seat in games.ToList())
                seat.Advance(step, step);
        }
    }

    /// <summary>Lets time pass in the world only.</summary>
    public void AdvanceWorld(double seconds)
    {
        if (IsUndoPending)
            throw new InvalidOperationException("Time that has passed can't be undone");
        Clock.Now += TimeSpan.FromSeconds(seconds);
        if (Clock.Now < nextRunAt)
            return;
        lock (World.Gate)
        {
            UpdateRooms();
            nextRunAt = Clock.Now + World.RunDueTasks(isRequested: true);
        }
        DeliverEvents();
    }

    /// <summary>All changes to the world that haven't been stored.</summary>
    public List<(string Entity, string Before, string Now)> Changes
    {
        get
        {
            lock (World.Gate)
                return [.. World.Tables.Where(table => table.IsChanged).SelectMany(table => table.Changes())];
        }
    }

    /// <summary>Stores the changes, unless they will be undone.</summary>
    /// <returns>Whether something has changed for the manager.</returns>
    bool StoreChanges(string requestToken = "")
    {
        if (!IsUndoPending)
            return World.Commit(requestToken).Contains(Manager.Id);
        World.EndStep();
        World.Connections.SendQueued();
        var previousChanges = changesToUndo;
        changesToUndo = Changes;
        return !changesToUndo.SequenceEqual(previousChanges);
    }

    public ApiResponse HandleRequest(Seat seat, ApiRequest request)
    {
        if (request.Host != ApiHost.Game)
            return new();
        seat.RequestedPaths.Add(request.Path);
        if (!operations.TryGetValue(ApiHelper.Prefix + request.Path, out var operation))
            return Refuse("UNKNOWN", "No such operation");
        var call = CreateCall(seat, request);
        try
        {
            while (true)
            {
                var response = RunOperation(operation, call);
                DeliverEvents(seat);
                if (call.PendingWork is not { } work)
                {
                    seat.ResponseReceived?.Invoke(response);
                    return response;
                }
                // the work is done without locking the world, and returns the rest of the operation
                call.PendingWork = null;
                operation = Task.Run(work).GetAwaiter().GetResult();
            }
        }
        catch (Refusal refusal)
        {
            return Refuse(refusal.Status, refusal.Message);
        }
        catch (Exception fault)
        {
            Findings.Report("SERVER", $"{request.Path}: {fault}");
            return Refuse("SERVER_FAULT", fault.Message);
        }

        ApiResponse Refuse(string status, string message)
        {
            if (!IsUndoPending)
                lock (World.Gate)
                    World.Rollback();
            seat.Refusals.Add($"{request.Path}: {message}");
            return new() { Status = status, Message = message };
        }
    }

    static Call CreateCall(Seat seat, ApiRequest request)
    {
        var url = new Uri(ApiHelper.GetUrl(request, seat.Identity));
        var query = QueryHelpers.ParseQuery(url.Query);
        var form = (request.Form ?? [])
            .GroupBy(field => field.Key, field => field.Value)
            .ToDictionary(values => values.Key, values => new StringValues([.. values]));
        return new(new(query), new(form), []);
    }

    ApiResponse RunOperation(Func<Call, ApiResponse> operation, Call call)
    {
        lock (World.Gate)
        {
            if (!IsUndoPending)
                World.RunDueTasks(isRequested: true);
            UpdateRooms();
            call.Manager = Session.Find(World.Managers, call.Query["auth_token"]);
            var response = operation(call);
            if (call.Manager != null)
            {
                World.Checklist.RewardDoneSteps(call.Manager);
                response.CurrentUserData = ManagerSummaries.Create(call.Manager, World);
                // news isn't announced, because it would cover every page
                response.CurrentUserData.NewsPopupCount = 0;
                response.CurrentUserData.UrgentNotification = new();
            }
            response.HasChangedOwnData = StoreChanges(call.Query["auth_token"]);
            return response;
        }
    }

    /// <summary>Lets each game join the rooms that its pages listen to, and leave all others.</summary>
    void UpdateRooms()
    {
        foreach (var seat in games)
        {
            var subscribedRooms = seat.Game.Server.SubscribedRooms.ToHashSet();
            foreach (string room in seat.Connection.Rooms.Except(subscribedRooms).ToList())
                World.Connections.Execute(seat.Connection, ["leaveRoom", room]);
            foreach (string room in subscribedRooms.Except(seat.Connection.Rooms).ToList())
                TryJoinRoom(seat, room);
        }
    }

    void TryJoinRoom(Seat seat, string room)
    {
        try
        {
            World.Connections.Execute(seat.Connection, ["joinRoom", room]);
        }
        catch (Refusal)
        {
            // the room has been closed in the meantime
        }
    }

    /// <summary>
    /// Delivers the server's events to all games. If the changes will be undone, only the game that made them receives
    /// the events.
    /// </summary>
    void DeliverEvents(Seat? requester = null)
    {
        foreach (var seat in games)
            while (seat.Connection.Outgoing.TryRead(out byte[]? packet))
                if (!IsUndoPending || seat == requester)
                    DeliverEvent(seat, Encoding.UTF8.GetString(packet));
    }

    /// <param name="packet">An event in the form 42["name",data]. Other packets are ignored.</param>
    static void DeliverEvent(Seat seat, string packet)
    {
        if (packet is not ['4', '2', '[', '"', .. var nameAndData, ']'])
            return;
        const string Separator = "\",";
        int nameLength = nameAndData.IndexOf(Separator);
        string name = nameAndData[..nameLength];
        string data = nameAndData[(nameLength + Separator.Length)..];
        seat.Screen.Post(() => seat.Game.Server.Receive(name, data));
    }

    public void Dispose()
    {
        World.Dispose();
        folder.Delete(recursive: true);
    }
}
