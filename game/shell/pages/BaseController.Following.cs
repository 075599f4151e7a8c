namespace Vantrel.Game;

/// <summary>How pages hear at once of what is new: nobody asks the server again and again.</summary>
public abstract partial class BaseController
{
    /// <summary>Seconds until a line that doesn't answer isn't waited for any more.</summary>
    const double PatienceWithLine = 1;

    /// <summary>As many as stand side by side among the matches that are on.</summary>
    const int MostFollowed = 12;

    /// <summary>Seconds in which those of a round end.</summary>
    const double Together = .3;

    Routine? scores;

    /// <summary>Given to <see cref="FollowOwn"/>, if the page does so.</summary>
    Action? lookAgain;

    /// <summary>The cards of matches that are on go on with them.</summary>
    /// <param name="changed">A card says something new.</param>
    /// <param name="look">One of them has begun, or is over: there are newer cards. None: they come by themselves.</param>
    protected void FollowScores(IEnumerable<Match> matches, Action<Match> changed, Action? look = null)
    {
        var earlier = scores;
        scores = Run(async () =>
        {
            var isNew = new Signal();
            var ears = matches.Where(match => match.Id > 0 && !match.IsMatchEnded()).Take(MostFollowed)
                .Select(match => Game.Server.Listen(Rooms.OfMatch(match.Id), news =>
            {
                match.Hear(news);
                if (news.HasEnded || !match.IsLive) isNew.Set();
                else changed(match);
            })).ToList();
            try
            {
                while (true)
                {
                    await isNew.Wait();
                    await RealSeconds(Together);
                    isNew = new();
                    look?.Invoke();
                }
            }
            finally
            {
                ears.ForEach(ear => ear.Dispose());
            }
        });
        // whoever listens to the same ones stays in their rooms
        earlier?.Stop();
    }

    /// <summary>Listens in a room of the server's for as long as the page is there.</summary>
    /// <param name="look">
    /// Asks for all that there is, when the page is seen: at first, and whenever something may have been missed. Without <paramref name="told"/> also
    /// whenever something is told.
    /// </param>
    /// <param name="told">Gets what is told from then on.</param>
    protected internal Routine Follow<T>(Room<T> room, Func<Task> look, Action<T>? told = null) where T : RoomNews, new() => Run(async () =>
    {
        // while the room is being entered, nobody has asked for the page's contents yet: it isn't shown empty
        if (Page is ILoaded { Part: { HasContents: false, Search: null } part }) part.ShowWaiting();
        var (isNew, hasLooked) = (new Signal(), false);
        using var ear = Game.Server.Listen(room, told ?? (_ => isNew.Set()), () => isNew.Set());
        Run(async () =>
        {
            await RealSeconds(PatienceWithLine);
            if (!hasLooked) isNew.Set();
        });
        while (true)
        {
            await isNew.Wait();
            await Page.UntilShown();
            (isNew, hasLooked) = (new(), true);
            await look();
        }
    });

    /// <inheritdoc cref="Follow{T}(Room{T}, Func{Task}, Action{T}?)"/>
    protected Routine Follow<T>(Room<T> room, Action look, Action<T>? told = null) where T : RoomNews, new() => Follow(room, () =>
    {
        look();
        return Task.CompletedTask;
    }, told);

    /// <summary>The same for what only matters once something has been told there.</summary>
    protected void Listen<T>(Room<T> room, Action told) where T : RoomNews, new() => Run(async () =>
    {
        using var ear = Game.Server.Listen(room, _ => told());
        await new Signal().Wait();
    });

    /// <summary>Asks for what is the manager's own: at first, whenever something of his has changed, and when he comes back to the page.</summary>
    protected void FollowOwn(Action look)
    {
        lookAgain = look;
        Follow(Rooms.OfManager(Game.Manager.UserId), look);
    }

    /// <summary>Does the same once for all who call for it together, as countdowns do that end at the same moment.</summary>
    protected Action Once(Action look)
    {
        Routine? waiting = null;
        return () =>
        {
            waiting?.Stop();
            waiting = Run(async () =>
            {
                await RealSeconds(Together);
                look();
            });
        };
    }
}
