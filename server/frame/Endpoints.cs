namespace Vantrel.Server;

/// <summary>
/// Handles the requests for one part of the game. Derived classes are found automatically, and register their
/// operations with <c>Map</c>. Operations run one at a time. Their changes are stored before the response is sent, and
/// undone if they fail.
/// </summary>
abstract class Endpoints(World world)
{
    internal readonly Dictionary<string, Func<Call, ApiResponse>> Operations = [];
    protected readonly World World = world;

    /// <summary>The request that is being answered.</summary>
    protected Call Call { get; private set; } = null!;

    protected Club ClubOf(Manager manager) => World.Clubs[manager.ClubId];

    // an ID in a request may belong to something that has been deleted since

    protected Club FindClub(int id) => World.Clubs.Find(id) ?? throw new Refusal("There is no such club.");

    /// <param name="id">The club's ID, or 0 or less for the manager's own club.</param>
    protected Club FindClub(int id, Manager manager) => id > 0 ? FindClub(id) : ClubOf(manager);

    protected Cricketer FindPlayer(int id) => World.Cricketers.Find(id) ?? throw new Refusal(ExplainMissingPlayer(id));

    string ExplainMissingPlayer(int id)
    {
        if (YouthSquads.IsJunior(id))
            return "He's still at his club's school. His career begins when he's called up to the squad.";
        return World.Cricketers.WasIdUsed(id) ? "He has left the game." : "There is no such player.";
    }

    protected Cricketer FindOwnPlayer(Manager manager, int id)
    {
        var player = FindPlayer(id);
        return player.ClubId == manager.ClubId ? player : throw new Refusal("He doesn't play for you any more.");
    }

    /// <exception cref="Refusal">The manager isn't a member.</exception>
    protected void RequireMembership(Manager manager)
    {
        if (!World.IsMember(manager))
            throw new Refusal(Refusals.OnlyForMembers);
    }

    /// <summary>Performs an action, and returns a response without data.</summary>
    protected static ApiResponse RespondAfter(Action work, string message = "")
    {
        work();
        return new() { Message = message };
    }

    /// <summary>
    /// Interrupts the operation for long work that doesn't use the world, so that other requests can be handled in the
    /// meantime. Changes made so far are stored. <paramref name="rest"/> then runs as a separate operation, and the
    /// world may have changed by then.
    /// </summary>
    protected TAnswer RunInBackground<T, TAnswer>(Func<T> work, Func<T, TAnswer> rest)
        where TAnswer : ApiResponse, new() => AwaitExternal(() => World.LongWork.Run(work), rest);

    /// <summary>
    /// Interrupts the operation to wait for something from outside, such as another server, while other requests are
    /// handled. <paramref name="rest"/> then runs as a separate operation, and the world may have changed by then.
    /// </summary>
    protected TAnswer AwaitExternal<T, TAnswer>(Func<Task<T>> getResult, Func<T, TAnswer> rest)
        where TAnswer : ApiResponse, new()
    {
        Call.PendingWork = async () =>
        {
            var result = await getResult();
            return SetCallBefore(_ => rest(result));
        };
        return new();
    }

    /// <summary>
    /// Registers an operation. <c>To</c> then sets the method that answers it:
    /// <c>Map(ApiHelper.GetStadiumPage).To(Page)</c>. If the request has optional parameters, a lambda selects those
    /// that are used: <c>Map((bool isAimed) => ApiHelper.GetFiveOverPoolPage(isAimed)).To(Page)</c>.
    /// </summary>
    protected Operation<TAddress> Map<TAddress>(TAddress request)
        where TAddress : Delegate => new(this, request);

    internal void Add(Delegate request, Func<Arguments, ApiResponse> answer)
    {
        // the keys are only determined when the operation is first used: hundreds of operations are registered at
        // startup, and many are never used
        (bool, string)[]? keys = null;
        var operation = SetCallBefore(call =>
        {
            keys ??= Arguments.KeysOf(request);
            return answer(new(call, keys));
        });
        Operations.Add(PathOf(Arguments.CreateSample(request)), operation);
    }

    Func<Call, ApiResponse> SetCallBefore(Func<Call, ApiResponse> answer) =>
        call =>
        {
            Call = call;
            return answer(call);
        };

    static string PathOf(ApiRequest request) =>
        request.Host == ApiHost.Game ? ApiHelper.Prefix + request.Path : request.Path;
}
