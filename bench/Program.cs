using Bench;

Table.Begin();
PhysicsRows.Run();
return Table.End();
