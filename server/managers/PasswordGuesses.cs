namespace Vantrel.Server;

/// <summary>
/// Slows down attempts to guess passwords. After a few wrong ones, each further attempt doubles the wait, both for the
/// address it comes from and for the account.
/// </summary>
sealed class PasswordGuesses(World world)
{
    const int FreeTries = 5;
    const int ForgetAfter = WorldClock.Hour;
    const int MaxRemembered = 100_000;

    /// <summary>
    /// The longest waits after wrong passwords, in seconds. An account's is short, so that strangers can't lock its
    /// manager out for long.
    /// </summary>
    const int MaxAccountWait = 60;
    const int MaxAddressWait = WorldClock.Hour / 4;

    readonly Dictionary<string, (int Wrong, long LastAt, long NextAt)> tries = [];

    /// <summary>
    /// Counts an attempt as wrong until <see cref="ConfirmAttempt"/> is called, so that simultaneous requests can't
    /// bypass the wait.
    /// </summary>
    public void BeginAttempt(Call call, string account)
    {
        long now = world.Clock.Unix;
        long wait = Math.Max(WaitFor(call.ClientKey), WaitFor(account));
        if (wait > 0)
            throw new Refusal($"Too many wrong passwords. Please try again in {Quantity.Of(wait, "second")}.");
        if (tries.Count > MaxRemembered)
            foreach (var (key, known) in tries)
                if (now - known.LastAt > ForgetAfter)
                    tries.Remove(key);
        Count(call.ClientKey, MaxAddressWait);
        Count(account, MaxAccountWait);

        // ignores longer waits, which are left over from a time when the system clock was wrong
        long WaitFor(string key) =>
            tries.GetValueOrDefault(key).NextAt - now is <= MaxAddressWait and var wait ? wait : 0;

        void Count(string key, int longest)
        {
            var known = tries.GetValueOrDefault(key);
            int wrong = now - known.LastAt > ForgetAfter ? 1 : known.Wrong + 1;
            tries[key] = (
                wrong,
                now,
                wrong < FreeTries ? now : now + Math.Min(longest, 1L << Math.Min(wrong - FreeTries, 20))
            );
        }
    }

    /// <summary>
    /// Called when a password was right. Earlier wrong attempts from the same address still count, so that nobody can
    /// guess faster by logging in to their own account in between.
    /// </summary>
    public void ConfirmAttempt(Call call, string account)
    {
        tries.Remove(account);
        if (tries.TryGetValue(call.ClientKey, out var known))
            tries[call.ClientKey] = known with { Wrong = known.Wrong - 1, NextAt = 0 };
    }
}

sealed partial class World
{
    public PasswordGuesses PasswordGuesses => field ??= Component<PasswordGuesses>();
}
