/*
 * Keeps a log of contacts as text, one entry per callback in the order they arrive. Trigger
 * callbacks and, through Note, collision callbacks share the list, so a test can compare the order
 * across both kinds.
 */
namespace Tests;

/// <summary>Writes down who touched it and how.</summary>
public sealed class Ear : Component
{
    public List<string> Heard = [];
    public Action<Collider>? Entered;
    public Collision? Last;

    protected override void OnTriggerEnter(Collider other)
    {
        Heard.Add($"enter {other.Name}");
        // The entry already exists when the handler runs, whatever the handler then does.
        Entered?.Invoke(other);
    }

    protected override void OnTriggerStay(Collider other) => Heard.Add($"stay {other.Name}");
    protected override void OnTriggerExit(Collider other) => Heard.Add($"exit {other.Name}");
    protected override void OnCollisionEnter(Collision collision) => Note("hit", collision);
    protected override void OnCollisionStay(Collision collision) => Note("rest", collision);
    protected override void OnCollisionExit(Collision collision) => Note("leave", collision);

    void Note(string what, Collision collision)
    {
        Heard.Add($"{what} {collision.Other.Name}");
        Last = collision;
    }
}
