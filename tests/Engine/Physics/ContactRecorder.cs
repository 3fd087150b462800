/*
 * Turns physics callbacks into short strings such as "enter Post" that tests compare as whole
 * lists. Triggers use enter, stay and exit, collisions hit, rest and leave, and both kinds go into
 * one list, which keeps their relative order.
 */
namespace Tests;

/// <summary>Records the trigger and collision callbacks of its object.</summary>
public sealed class ContactRecorder : Component
{
    public List<string> Events = [];
    public Action<Collider>? Entered;
    public Collision? Last;

    protected override void OnTriggerEnter(Collider other)
    {
        Events.Add($"enter {other.Name}");
        // Runs after the entry is written, so a handler that switches the collider off still
        // leaves that entry behind.
        Entered?.Invoke(other);
    }

    protected override void OnTriggerStay(Collider other) => Events.Add($"stay {other.Name}");
    protected override void OnTriggerExit(Collider other) => Events.Add($"exit {other.Name}");
    protected override void OnCollisionEnter(Collision collision) => Note("hit", collision);
    protected override void OnCollisionStay(Collision collision) => Note("rest", collision);
    protected override void OnCollisionExit(Collision collision) => Note("leave", collision);

    void Note(string what, Collision collision)
    {
        Events.Add($"{what} {collision.Other.Name}");
        Last = collision;
    }
}
