namespace Vantrel.Server;

/// <summary>This part lets time pass in the world: it runs everything that becomes due, and sets aside what fails.</summary>
sealed partial class World
{
    /// <summary>
    /// The most happenings that run in one call. After a long absence the world catches up in steps, so that no request has to wait for all of it.
    /// </summary>
    const int MostAtOnce = 200;

    /// <summary>The seconds on the world's clock until a happening that has failed is tried again.</summary>
    const int Respite = WorldClock.Day;

    /// <summary>
    /// The time until the world tries to go on after it couldn't be stored, for example because the disk was full. It isn't shorter because playing a
    /// day of matches is much work to do in vain.
    /// </summary>
    static readonly TimeSpan untilThereIsRoom = TimeSpan.FromSeconds(10);

    /// <summary>The number of <see cref="Awakening"/>s that are kept. Earlier times can't be converted to real time exactly.</summary>
    const int KeptAwakenings = 100;

    readonly List<IHappening> happenings;

    /// <summary>The happenings that have failed, and when each is tried again.</summary>
    readonly Dictionary<IHappening, long> aside = [];

    /// <summary>The next happening. It is cached, and valid as long as the number of commits is the same.</summary>
    (long Commits, IHappening Happening, long Due) next = (-1, null!, 0);

    /// <summary>The timestamp of the last time at which the world couldn't be stored, or null if that has never happened.</summary>
    long? stuckAt;

    bool IsStuck => stuckAt is { } then && Options.Clock.GetElapsedTime(then) < untilThereIsRoom;

    /// <summary>Runs everything that has become due, and returns the time until the next call.</summary>
    public TimeSpan MoveOn(bool somebodyAsks)
    {
        long until = Clock.Read();
        bool wakes = somebodyAsks && Clock.HasRested;
        if (somebodyAsks) until = Clock.Wake();
        try
        {
            if (wakes) NoteAwakening(until);
            PeopleDays.Look(somebodyAsks);
            var (_, happening, due) = Next;
            for (int i = 0; due <= until && !IsStuck; i++)
            {
                if (i == MostAtOnce)
                {
                    Commit();
                    return TimeSpan.Zero;
                }
                Clock.Now = Math.Max(Clock.Now, due);
                LetHappen(happening);
                next = (-1, happening, 0);
                // happenings at the same time are stored together
                (_, happening, due) = Next;
                if (due <= Clock.Now) continue;
                Commit();
                next = (database.Commits, happening, due);
            }
        }
        catch (StorageFault fault)
        {
            Undo();
            stuckAt = Options.Clock.GetTimestamp();
            Options.Log($"The world is stuck: {fault.Message}");
        }
        Clock.Now = until;
        TellOn();
        return TimeSpan.FromSeconds(Math.Clamp(Clock.SecondsTo(Next.Due), 1, Broadcasts.AreHeard ? 1 : LongestWait));
    }

    void NoteAwakening(long moment)
    {
        Awakenings.Add(new() { At = moment, RealAt = Clock.Unix });
        if (Awakenings.Count > KeptAwakenings) Awakenings.Remove(Awakenings.First());
    }

    /// <summary>Sends the latest events of matches to the managers who watch them.</summary>
    void TellOn()
    {
        try
        {
            Broadcasts.TellOn();
            Commit();
        }
        catch (Exception fault)
        {
            Undo();
            Options.Log($"A match can't be told on: {fault}");
        }
    }

    /// <summary>Runs a happening. Whatever fails is set aside, so that everything else goes on.</summary>
    void LetHappen(IHappening happening)
    {
        try
        {
            try
            {
                happening.Happen();
            }
            catch (Exception fault) when (Mishap.In(fault) is { } mishap)
            {
                Undo();
                Options.Log($"{mishap}");
                mishap.GiveUp();
                Commit();
            }
        }
        catch (Exception fault) when (fault is not StorageFault)
        {
            Undo();
            Options.Log($"{happening.GetType().Name} is set aside for a day of the world: {fault}");
            aside[happening] = Clock.Now + Respite;
        }
    }

    (long Commits, IHappening Happening, long Due) Next => next.Commits == database.Commits && !database.HasChanged ? next
        : next = happenings.Select(happening => (database.Commits, happening, Due: Math.Max(happening.Due, aside.GetValueOrDefault(happening))))
            .MinBy(one => one.Due);
}
