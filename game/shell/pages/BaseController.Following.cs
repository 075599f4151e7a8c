namespace Vantrel.Game;

/// <summary>Keeps pages up to date with what the server reports, so that they needn't poll.</summary>
public abstract partial class BaseController
{
    /// <summary>Seconds to wait for the push connection. After that, the page's contents are requested without it.</summary>
    const double PatienceWithLine = 1;

    /// <summary>The most matches whose scores a page follows. The list of live matches shows as many side by side.</summary>
    const int MostFollowed = 12;

    /// <summary>Seconds within which events count as simultaneous, such as the ends of a round's matches.</summary>
    const double Together = .3;

    Routine? scores;

    /// <summary>The argument of <see cref="FollowOwn"/>. Null if the page doesn't call that method.</summary>
    Action? lookAgain;

    /// <summary>Keeps the cards of live matches up to date.</summary>
    /// <param name="changed">Called when a card has to show something new.</param>
    /// <param name="look">Called when a match has begun or ended, to request newer cards. Null if they arrive anyway.</param>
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
        // stopped last, so that the page doesn't leave the rooms of matches that it still follows
        earlier?.Stop();
    }

    /// <summary>Listens to a room of the server for as long as the page exists.</summary>
    /// <param name="look">
    /// Requests the page's contents once the page is visible: at first, and whenever a message may have been missed. Without <paramref name="told"/>,
    /// it is also called for each message.
    /// </param>
    /// <param name="told">Called with each message.</param>
    protected internal Routine Follow<T>(Room<T> room, Func<Task> look, Action<T>? told = null) where T : RoomNews, new() => Run(async () =>
    {
        // the contents are only requested after the room has been entered, and until then the page mustn't look empty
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

    /// <summary>Like <see cref="Follow{T}(Room{T}, Func{Task}, Action{T}?)"/>, but the callback is only called for messages, and not at first.</summary>
    protected void Listen<T>(Room<T> room, Action told) where T : RoomNews, new() => Run(async () =>
    {
        using var ear = Game.Server.Listen(room, _ => told());
        await new Signal().Wait();
    });

    /// <summary>Requests the manager's own data: at first, whenever some of it has changed, and when the manager comes back to the page.</summary>
    protected void FollowOwn(Action look)
    {
        lookAgain = look;
        Follow(Rooms.OfManager(Game.Manager.UserId), look);
    }

    /// <summary>Combines calls that come at about the same time into one, such as those of countdowns that end together.</summary>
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
