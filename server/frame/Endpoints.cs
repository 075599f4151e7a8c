namespace Vantrel.Server;

/// <summary>
/// Handles the requests for one part of the game. Derived classes are found automatically, and register their operations by address, which defines
/// path, parameters and response. Operations run one at a time. Their changes are stored before the response is sent, and undone if they fail.
/// </summary>
abstract class Endpoints(World world)
{
    internal readonly Dictionary<string, Func<Call, ResponseDataModel>> Operations = [];
    protected readonly World World = world;

    /// <summary>The request that is being answered.</summary>
    protected Call Call { get; private set; } = null!;

    protected Club ClubOf(Manager manager) => World.Clubs[manager.ClubId];

    // an ID in a request may belong to something that has been deleted since

    protected Club FindClub(int id) => World.Clubs.Find(id) ?? throw new Refusal("There is no such club.");

    /// <param name="id">The club's ID, or 0 or less for the manager's own club.</param>
    protected Club FindClub(int id, Manager manager) => id > 0 ? FindClub(id) : ClubOf(manager);

    protected Cricketer FindPlayer(int id) => World.Cricketers.Find(id)
        ?? throw new Refusal(YouthSquads.IsJunior(id) ? "He is still at the school of his club. His career begins when a squad calls him."
            : World.Cricketers.WasIdUsed(id) ? "He has left the game." : "There is no such player.");

    protected Cricketer FindOwnPlayer(Manager manager, int id) =>
        FindPlayer(id) is { } player && player.ClubId == manager.ClubId ? player : throw new Refusal("He doesn't play for you any more.");

    /// <exception cref="Refusal">The manager isn't a member.</exception>
    protected void RequireMembership(Manager manager)
    {
        if (!World.IsMember(manager)) throw new Refusal(Refusals.OnlyForMembers);
    }

    /// <summary>Does some work, and returns a response that says no more than that it is done.</summary>
    protected static ResponseDataModel RespondAfter(Action work, string message = "")
    {
        work();
        return new() { Message = message };
    }

    /// <summary>
    /// Ends the operation for now, and does long work that needs nothing of the world while other requests are handled. What has been changed before
    /// is stored. <paramref name="rest"/> then runs as an operation of its own, and may find a different world.
    /// </summary>
    protected TAnswer RunInBackground<T, TAnswer>(Func<T> work, Func<T, TAnswer> rest) where TAnswer : ResponseDataModel, new() =>
        AwaitExternal(() => World.LongWork.Do(work), rest);

    /// <summary>
    /// Ends the operation for now, and waits for something from outside while other requests are handled, however long it takes.
    /// <paramref name="rest"/> then runs as an operation of its own, and may find a different world.
    /// </summary>
    protected TAnswer AwaitExternal<T, TAnswer>(Func<Task<T>> others, Func<T, TAnswer> rest) where TAnswer : ResponseDataModel, new()
    {
        Call.PendingWork = async () =>
        {
            var done = await others();
            return Answering(_ => rest(done));
        };
        return new();
    }

    /// <summary>
    /// Registers an operation by its address. The method that answers it follows: <c>On(ApiHelper.StadiumPageUrl).Answer(Page)</c>. If an address has
    /// optional parameters, a lambda says which of them are used: <c>On((int id) => ApiHelper.TeamPageUrl(id))</c>.
    /// </summary>
    protected Operation<TAddress> Map<TAddress>(TAddress request) where TAddress : Delegate => new(this, request);

    internal void Add(Delegate request, Func<Arguments, ResponseDataModel> answer)
    {
        // computed at the first request, because hundreds of operations are added when the server starts, and many are never used
        (bool, string)[]? places = null;
        Operations.Add(PathOf(Arguments.Sample(request)), Answering(call => answer(new(call, places ??= Arguments.KeysOf(request)))));
    }

    Func<Call, ResponseDataModel> Answering(Func<Call, ResponseDataModel> answer) => call =>
    {
        Call = call;
        return answer(call);
    };

    static string PathOf(ApiRequest request) => request.Host == ApiHost.Game ? ApiHelper.Prefix + request.Path : request.Path;
}
